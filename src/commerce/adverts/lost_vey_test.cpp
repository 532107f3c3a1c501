#include "app/game_global.h"
#include "app/holdings.h"
#include "app/lead_to.h"
#include "app/remembered.h"
#include "app/user_charges.h"
#include "commerce/shared/test_mails.h"
#include "core/time_manager.h"
#include "data/records/last_match.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "items/wallet_checks.h"
#include "match/entry/match_making.h"
#include "net/messages/matching.h"
#include "net/messages/shop.h"
#include "session/ads_manager.h"
#include "testing/match_end.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

struct LostVey : MailCount {
  void prepare() override {
    AdsManager::Initialize();
    waitUntil(AdsManager::IsLoaded);
  }
  void lose(int64_t vey) {
    global().ownRecords().gameRecordInfo.recovery_able_vey = player().record.recovery_able_vey = vey;
  }
  // Half of it comes back to a VIP for diamonds.
  void loseAsVip(int64_t vey) {
    const VIP_INFO& grade = tables()._vipInfoList[2];
    global().ownRecords().curUserVipInfo = &grade;
    player().privilege.vip_exp = grade.limitVipExp;
    global().ownRecords().gameRecordInfo.lastGameType = player().record.lastGameType =
        Define::PLAY_TYPE::PLAY_TYPE_FREE_INDIVIDUAL_2;
    lose(vey);
  }
  void loseWithoutATryLeft() {
    loseAsVip(5'000'000);
    holdings().userChargeInfo.usecount_recovery = 99;
    holdings().userChargeInfo.limitchargetime_recovery = now() + 3600;
  }
  void receiveFreeSupport() {
    P_GC_USE_EMERGENCY_CHARGE notice;
    notice.isFree = true;
    player().send(notice);
    pass(0.5);
    open(PopupType::EMERGENCY_TICKET);
  }
};

TEST_F(LostVey, IsSupportedForDiamonds) {
  lose(5'000'000);
  open(PopupType::EMERGENCY_TICKET);
  picture("emergency_support");
  const int64_t vey = player().wallet.vey_value;
  EXPECT_EQ(textOf("btn_buy/price/lblPrice"), "10");
  tap("btn_buy");
  tap("btn_ok");
  waitFor("@s_veyrecovery_success");
  tap("OK");
  pass(0.5);
  EXPECT_EQ(player().wallet.vey_value, vey + 5'000'000);
  EXPECT_EQ(global().WalletInfo.vey_value, vey + 5'000'000);
  EXPECT_EQ(popups(), 0);
}

TEST_F(LostVey, ADoublePressOfTheBackKeyClosesOnlyTheQuestionAboutIt) {
  lose(5'000'000);
  open(PopupType::EMERGENCY_TICKET);
  tap("btn_buy");
  engine::Input::get().press(engine::Key::escape);
  pass(0.25);
  back();
  EXPECT_EQ(popups(), 1);
  EXPECT_TRUE(servers().heard<P_CG_VEY_RECOVERY_BY_CASH_CANCEL>().empty());
  back();
  EXPECT_EQ(popups(), 0);
}

TEST_F(LostVey, IsWonBackInPart) {
  loseAsVip(5'000'000);
  const WALLET_INFO before = player().wallet;
  const int64_t count = GetVeyRecoveryCount();
  open({.popupType = PopupType::VEY_RECOVERY, .arg = false});
  picture("vey_recovery");
  EXPECT_EQ(textOf("btn_use/upgrade/lblPrice"), "2");
  tap("btn_use");
  waitUntil([this] { return popups() == 0; });
  EXPECT_EQ(player().wallet.vey_value, before.vey_value + 2'500'000);
  EXPECT_EQ(player().wallet.cash_value, before.cash_value - 2);
  EXPECT_EQ(global().WalletInfo.vey_value, before.vey_value + 2'500'000);
  EXPECT_EQ(GetVeyRecoveryCount(), count - 1);
  EXPECT_EQ(global().gameRecordInfo.lastWin, -1);
}

TEST_F(LostVey, AFortuneHasItsPriceToo) {
  loseAsVip(10'000'000'000'000'000);
  open({.popupType = PopupType::VEY_RECOVERY, .arg = false});
  EXPECT_EQ(textOf("btn_use/upgrade/lblPrice"), "5,000,000,000");
}

TEST_F(LostVey, WhoHasNoTryLeftTodayLosesNoOffer) {
  loseWithoutATryLeft();
  open({.popupType = PopupType::VEY_RECOVERY, .arg = false});
  picture("vey_recovery_stands");
  EXPECT_TRUE(shows(text::of("vey_recovery_stands", 50)));
  back();
  pass(1);
  EXPECT_TRUE(servers().heard<P_CG_CLEAR_LAST_GAME_RECORD>().empty());
  EXPECT_EQ(remembered::veyRecoveryOfferedAt, 0) << "it would not be offered again";
}

TEST_F(LostVey, WhoLacksDiamondsForItIsAskedAgainAfterTheShop) {
  loseAsVip(5'000'000);
  global().ownRecords().WalletInfo.cash_value = global().ownRecords().WalletInfo.cash_p_value = 0;
  const PopupInfo offered{.popupType = PopupType::VEY_RECOVERY, .arg = false};
  open(offered);
  tap("btn_use");
  tap("btn_cancel");
  back();
  waitUntil([this] { return popups() == 0; });
  EXPECT_EQ(gameState<LackProperty>()._lackPropertyPreviousSequence, LackProperty::NONE) << "it was declined";
  open(offered);
  tap("btn_use");
  tap("btn_ok");
  waitUntil([] { return PopupManager::GetPopupRoot(PopupType::WALLET_MALL) != nullptr; });
  pass(1);
  back();
  pass(1);
  go(GameGlobal::SCENE::SCENE_LOBBY);
  waitUntil([] { return PopupManager::GetPopupRoot(PopupType::VEY_RECOVERY) != nullptr; });
}

TEST_F(LostVey, TheFreeSupportCanBeTakenOnceForAnAdvert) {
  lose(5'000'000);
  receiveFreeSupport();
  picture("emergency_free");
  tap("btn_ad");
  tap("btn_ok");
  waitFor(text::of("vey_AD_reward_alert_desc"));
  EXPECT_EQ(mails(), 1u);
  EXPECT_EQ(popups(), 0);
  EXPECT_EQ(global().gameRecordInfo.recovery_able_vey, 0) << "it would be offered again";
}

TEST_F(LostVey, TheFreeSupportIsCollectedAlsoByWhoHasNoTryLeftToday) {
  loseWithoutATryLeft();
  receiveFreeSupport();
  tap("btn_ok");
  pass(1);
  EXPECT_EQ(player().record.recovery_able_vey, 0) << "it would be supported again";
}

TEST_F(LostVey, IsSupportedAlsoForWhoHasNoTryLeftToday) {
  const auto visit = [this] {
    leadTo(GameGlobal::SCENE::SCENE_SHOP);
    pass(2);
    go(GameGlobal::SCENE::SCENE_LOBBY);
  };
  const auto isOpen = [](PopupType::Type type) {
    return [=] { return bool(PopupManager::GetPopupRoot(type)); };
  };
  loseWithoutATryLeft();
  visit();
  waitUntil(isOpen(PopupType::VEY_RECOVERY));
  pass(1);
  back();
  waitUntil(isOpen(PopupType::EMERGENCY_TICKET));
  pass(1);
  picture("emergency_without_a_try");
  EXPECT_FALSE(shows("@vey_give_up"));
  back();
  visit();
  pass(8);
  EXPECT_EQ(popups(), 0) << "once for each loss";
  EXPECT_EQ(player().record.recovery_able_vey, 5'000'000) << "tomorrow it can be won back";
}

TEST_F(LostVey, IsSupportedAfterEachMatchThoughItHasCostTheSame) {
  const auto isOpen = [](PopupType::Type type) {
    return [=] { return bool(PopupManager::GetPopupRoot(type)); };
  };
  for (const bool isFirst : {true, false}) {
    NetworkProcess::Send_CG_AUTO_MATCH(Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE, 1);
    waitUntil([this] { return scene() == SCENE_GAME; });
    endMatch(*this, false);
    loseWithoutATryLeft();
    go(SCENE_LOBBY);
    if (isFirst) {
      waitUntil(isOpen(PopupType::VEY_RECOVERY), 20);
      pass(1);
      back();
    }
    waitUntil(isOpen(PopupType::EMERGENCY_TICKET), 20);
    pass(1);
    back();
  }
}

TEST_F(LostVey, IsSupportedWhenItLeavesTooLittleForTheNextMatch) {
  player().wallet.vey_value = 15'000'000;
  NetworkProcess::Send_CG_AUTO_MATCH(Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE, 1);
  waitUntil([this] { return scene() == SCENE_GAME; });
  endMatch(*this, false);
  go(SCENE_LOBBY);
  waitUntil([] { return PopupManager::GetPopupRoot(PopupType::EMERGENCY_TICKET) != nullptr; }, 20);
}

TEST_F(LostVey, OnlyWhatAShieldHasLeftAndIsWorthADiamondIsWonBack) {
  USER_GAME_RECORD& last = player().record;
  for (const auto& [lost, left] : {std::pair(5'000'000, 3'500'000), {2'500'000, 0}}) {
    loseAsVip(lost);
    player().wallet.vey_value = 0;
    last.lastGameType = Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE;
    last.lastType = endedWithoutThePlayer;
    last.lastVeyValue = lost;
    player().state<USER_CHARGE_INFO>().usecount_shield = 0;
    net::send(P_CG_USE_VEY_SHIELD());
    waitUntil([left] { return global().gameRecordInfo.recovery_able_vey == left; });
  }
}

TEST_F(LostVey, IsOfferedAgainIfSomethingHasLedAway) {
  const auto isOffered = [] { return bool(PopupManager::GetPopupRoot(PopupType::VEY_RECOVERY)); };
  const auto visit = [this] {
    leadTo(GameGlobal::SCENE::SCENE_SHOP);
    pass(2);
    go(GameGlobal::SCENE::SCENE_LOBBY);
  };
  loseAsVip(5'000'000);
  visit();
  waitUntil(isOffered);
  const int64_t offeredAt = remembered::veyRecoveryOfferedAt;
  visit();
  waitUntil(isOffered);
  pass(1);
  EXPECT_EQ(remembered::veyRecoveryOfferedAt, offeredAt) << "its minutes count from the first time";
  back();
  visit();
  pass(8);
  EXPECT_FALSE(isOffered());
}

}  // namespace
