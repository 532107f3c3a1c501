#include "app/game_global.h"
#include "app/holdings.h"
#include "commerce/adverts/spot_ads.h"
#include "data/records/rows_mall.h"
#include "data/tables/data_manager.h"
#include "items/owned/mailbox.h"
#include "items/wallet_checks.h"
#include "net/messages/shop.h"
#include "servers/malls.h"
#include "session/ads_manager.h"
#include "testing/playing.h"
#include "text/text_of.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

struct SpotOffers : Playing {
  void SetUp() override {
    Playing::SetUp();
    AdsManager::Initialize(), waitUntil(AdsManager::IsLoaded);
    NetworkProcess::Send_CG_AD_MISSION_LIST(), pass(0.5);
    held_ = mails();
  }
  void enchant(int times) {
    for (int i = 0; i < times; ++i) spotAds().CheckSpotAds(SpotAdsCtrl::CHAR_ENCHANT, 1), pass(0.5);
  }
  size_t mails() { return player().state<servers::Mailbox>().mails.size() - held_; }
  size_t opened() { return servers().heard<P_CG_AD_MISSION_OPEN>().size(); }

 private:
  size_t held_ = 0;
};

TEST_F(SpotOffers, OneOpensAfterTheThirdTimeAndAWatchedAdvertPaysForIt) {
  enchant(2);
  EXPECT_EQ(popups(), 0);
  enchant(1), pass(1), picture("spot_offer");
  tap("btn_ad"), tap("btn_cancel"), pass(1);  // the advert is left early
  EXPECT_EQ(mails(), 0u);
  const size_t known = mailbox()._lstMail.size();
  tap("btn_ad"), tap("btn_ok"), waitFor("in the mailbox"), pass(1);
  EXPECT_EQ(mails(), 2u);
  EXPECT_EQ(mailbox()._lstMail.size(), known + 2);
  EXPECT_EQ(popups(), 0);
  servers().clock.advance(120), enchant(4);
  EXPECT_EQ(opened(), 1u);
}

TEST_F(SpotOffers, DiamondsPayOnceAndARefusalKeepsTheOffer) {
  enchant(3), pass(1);
  const int64_t before = global().WalletInfo.cash_value;
  servers().refuse<P_CG_AD_MISSION_BUY>(PACKET_ERROR_CODE::ERROR_AD_MISSION);
  tap("btn_use"), tap("btn_ok"), pass(1), servers().restore();
  if (popups() > 1) tap("OK");
  EXPECT_EQ(mails(), 0u);
  tap("btn_use"), tap("btn_ok"), waitFor("in the mailbox");
  EXPECT_EQ(global().WalletInfo.cash_value, before - 15);
  EXPECT_EQ(mails(), 2u);
}

TEST_F(SpotOffers, WhatAMatchCostsIsCountedAfterIt) {
  WALLET_INFO before = global().WalletInfo, after = before;
  after.cash_value -= 50, after.cash_p_value -= 100;
  const int32_t scene = std::exchange(global().currentScene, int32_t(GameGlobal::SCENE::SCENE_GAME));
  spotAds().CheckSpotAds(before, after);
  global().currentScene = scene;
  EXPECT_EQ(global()._dicCheckIngameSpotAds[SpotAdsCtrl::USE_CASH], 150);
  EXPECT_TRUE(servers().heard<P_CG_AD_MISSION_VIEW>().empty());
}

TEST_F(SpotOffers, LostVeyIsWonBackOrSupported) {
  USER_GAME_RECORD& record = global().gameRecordInfo;
  record.recovery_able_vey = player().record.recovery_able_vey = 5000;
  open(PopupType::EMERGENCY_TICKET), picture("emergency_support");
  const int64_t vey = player().wallet.vey_value;
  tap("btn_buy"), tap("btn_ok"), waitFor("Your Vey is back"), tap("OK"), pass(0.5);
  EXPECT_EQ(player().wallet.vey_value, vey + 5000);
  EXPECT_EQ(popups(), 0);
  const VIP_INFO& grade = tables()._vipInfoList[2];
  global().curUserVipInfo = &grade, player().privilege.vip_exp = grade.limitVipExp;
  record.lastGameType = player().record.lastGameType = Define::PLAY_TYPE::PLAY_TYPE_FREE_INDIVIDUAL_2;
  record.recovery_able_vey = player().record.recovery_able_vey = 5000;
  const int64_t before = player().wallet.vey_value;
  open({.popupType = PopupType::VEY_RECOVERY, .arg = false}), picture("vey_recovery");
  tap("btn_use"), waitUntil([this] { return popups() == 0; });
  EXPECT_EQ(player().wallet.vey_value, before + 2500);
  EXPECT_EQ(record.lastWin, -1);
}

TEST_F(SpotOffers, WhoLacksDiamondsForTheLostVeyIsAskedAgainAfterTheShop) {
  const VIP_INFO& grade = tables()._vipInfoList[2];
  global().curUserVipInfo = &grade, player().privilege.vip_exp = grade.limitVipExp;
  global().gameRecordInfo.lastGameType = player().record.lastGameType =
      Define::PLAY_TYPE::PLAY_TYPE_FREE_INDIVIDUAL_2;
  global().gameRecordInfo.recovery_able_vey = player().record.recovery_able_vey = 5000;
  global().WalletInfo.cash_value = global().WalletInfo.cash_p_value = 0;
  const PopupInfo offered{.popupType = PopupType::VEY_RECOVERY, .arg = false};
  open(offered), tap("btn_use"), tap("btn_cancel"), back(), waitUntil([this] { return popups() == 0; });
  EXPECT_EQ(gameState<LackProperty>()._lackPropertyPreviousSequence, LackProperty::NONE) << "it was declined";
  open(offered), tap("btn_use"), tap("btn_ok");
  waitUntil([] { return PopupManager::GetPopupRoot(PopupType::WALLET_MALL) != nullptr; }), pass(1);
  back(), pass(1), go(GameGlobal::SCENE::SCENE_LOBBY);
  waitUntil([] { return PopupManager::GetPopupRoot(PopupType::VEY_RECOVERY) != nullptr; });
}

TEST_F(SpotOffers, TheFreeSupportGrowsWithAnAdvert) {
  global().gameRecordInfo.recovery_able_vey = player().record.recovery_able_vey = 5000;
  P_GC_USE_EMERGENCY_CHARGE notice;
  notice.isFree = true;
  player().send(notice), pass(0.5), open(PopupType::EMERGENCY_TICKET), picture("emergency_free");
  tap("btn_ad"), tap("btn_ok"), waitFor(text::of("vey_AD_reward_alert_desc"));
  EXPECT_EQ(mails(), 1u);
  EXPECT_EQ(popups(), 0);
  EXPECT_EQ(global().gameRecordInfo.recovery_able_vey, 0) << "it would be offered again";
}

struct StandInAdverts : Playing {};

// Other servers don't know the stand-in's adverts, and would pay nothing for them.
TEST_F(StandInAdverts, AreNeverShownForOtherServers) {
  servers().replace("/billing/StandInAdverts",
                    [](const servers::WebRequest&) { return servers::WebReply{.status = 404}; });
  AdsManager::Initialize(), pass(2);
  EXPECT_FALSE(AdsManager::CanAds(ADVERTISING_TYPE::AD_BEGIN));
  EXPECT_FALSE(AdsManager::IsLoaded());
}

}  // namespace
