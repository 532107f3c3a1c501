#include "servers/level_up.h"

#include "app/game_global.h"
#include "app/holdings.h"
#include "data/records/box_gacha.h"
#include "data/tables/data_manager.h"
#include "missions/level_up/level_up_bonus.h"
#include "net/messages/adverts.h"
#include "net/messages/mail.h"
#include "net/messages/match_turn.h"
#include "rules/alert_marks.h"
#include "servers/malls.h"
#include "servers/match/hosted_match.h"
#include "servers/strict.h"
#include "session/ads_manager.h"
#include "testing/playing.h"
#include "ui/popup_types.h"

namespace {

struct LevelUp : Playing {
  int32_t gainLevels(int32_t count) {
    const int32_t reached = tables().ExpToUserLevel(player().userInfo.exp) + count;
    servers::gainExperience(player(), tables().UserLevelToExp(reached) - player().userInfo.exp);
    if (player().isOnline()) waitUntil([=] { return holdings().levelUp == reached; });
    return reached;
  }
  void visitLobby() {
    go(SCENE_CHANNEL);
    go(SCENE_LOBBY);
    pass(2);
  }
};

struct NewcomersLevelUp : LevelUp {
  NewcomersLevelUp() { account = servers::AccountKind::newPlayer; }
  void SetUp() override {
    LevelUp::SetUp();
    AdsManager::Initialize();
    waitUntil([] { return AdsManager::CanAds(ADVERTISING_TYPE::AD_LEVELUP); });
    while (popups() > 0) back();
  }
};

TEST_F(NewcomersLevelUp, IsCelebratedOnceAndItsGiftWaits) {
  const int32_t level = gainLevels(2);
  visitLobby();
  waitFor("@level_up_title");
  pass(1);
  picture("level_up");
  EXPECT_EQ(textOf("Label_levelup_num"), std::to_string(level));
  EXPECT_TRUE(isMarked(Mark::levelUp));
  tap("btn_ok");
  pass(0.5);
  picture("level_up_leave");
  tap("btn_ok");
  pass(0.5);
  visitLobby();
  EXPECT_FALSE(shows("@level_up_title"));

  const size_t mails = player().state<servers::Mailbox>().mails.size();
  open(PopupType::USER_LEVEL_UP_BONUS);
  pass(0.5);
  picture("level_gifts");
  tap({"btn_ad", "Level " + std::to_string(level)});
  tap("btn_ok");
  waitFor("@AD_reward_alert_desc");
  EXPECT_GT(player().state<servers::Mailbox>().mails.size(), mails);
  EXPECT_FALSE(shows("Level " + std::to_string(level)));
}

TEST_F(NewcomersLevelUp, LeadsToItsGifts) {
  gainLevels(1);
  visitLobby();
  waitFor("@level_up_title");
  pass(1);
  tap("Grid/btn_ad");
  pass(1);
  picture("level_up_gifts");
  EXPECT_TRUE(sees("COMMON_POPUP_USER_LEVEL_UP_BONUS"));
  back();
  pass(0.5);
  picture("level_up_vip");
  EXPECT_EQ(popups(), 1);
}

TEST_F(NewcomersLevelUp, TheLastGiftIsToldThoughItsPopupCloses) {
  gainLevels(1);
  waitUntil([] { return isMarked(Mark::levelUp); });
  const size_t asked = servers().heard<P_CG_USER_MAIL_LIST>().size();
  open(PopupType::USER_LEVEL_UP_BONUS);
  tap("btn_ad");
  tap("btn_ok");
  waitFor("@AD_reward_alert_desc");
  pass(1);
  EXPECT_EQ(popups(), 0);
  EXPECT_GT(servers().heard<P_CG_USER_MAIL_LIST>().size(), asked);
}

struct KoreanLevelUp : LevelUp {
  KoreanLevelUp() { language = "kr"; }
};

TEST_F(KoreanLevelUp, FitsItsPopup) {
  gainLevels(1);
  visitLobby();
  picture("korean_level_up");
  back();
  pass(0.5);
  picture("korean_level_up_leave");
}

TEST_F(LevelUp, ReachedWhileAwayIsToldAtTheNextLogin) {
  servers().state<servers::Strict>().seed.reset();  // strict ones don't tell it
  servers().cut();
  servers().setAccepting(servers::Service::game, false);
  pass(1);
  gainLevels(1);
  servers().setAccepting(servers::Service::game, true);
  restart();
  waitFor("@level_up_title");
}

struct LevelUpByAMatch : LevelUp {
  LevelUpByAMatch() { startsByItself = false; }
};

TEST_F(LevelUpByAMatch, ShowsItsPopupOnceInTheLobby) {
  player().userInfo.exp = tables().UserLevelToExp(tables().ExpToUserLevel(player().userInfo.exp) + 1) - 1;
  start();
  go(SCENE_CHANNEL);
  tap("btn_03");
  tap("btn_start");
  waitUntil([this] { return servers().heard<P_CG_READY_OK>().size() == 1; }, 60);
  servers::HostedMatch::of(player())->GiveUp(player().id);
  pass(8);
  picture("level_up_match");
  go(SCENE_LOBBY);
  waitFor("@level_up_title");
  EXPECT_EQ(textOf("Label_levelup_num"), std::to_string(global().GetMyLevel()));
  back();
  pass(1);
  EXPECT_EQ(popups(), 0) << "there is no advert to be told of";
  visitLobby();
  EXPECT_FALSE(shows("@level_up_title"));
}

TEST(LevelUpBonus, IsOpenUntilItsAdvertWasWatched) {
  UserLevelUpBonusModel model;
  USER_AD_LEVELUP_INFO offered;
  offered.levels[10] = offered.levels[30] = 1;
  model.Set(offered);
  ASSERT_EQ(model.BonusDatas.size(), 2u);
  EXPECT_EQ(model.BonusDatas[0].Level, 30);
  std::vector<int32_t> received;
  const auto heard = model.received.listen([&](const auto& bonus) { received.push_back(bonus.Level); });

  P_GC_USE_ADVERTISING reply;
  reply.adLevelup = 30;
  model.Set(reply);  // of another kind of advert
  reply.userAdvertisingInfo.type = ADVERTISING_TYPE::AD_LEVELUP;
  model.Set(reply);
  model.Received(20);
  EXPECT_EQ(received, std::vector{30});
  EXPECT_TRUE(model.isRedDot());
  model.Received(10);
  EXPECT_FALSE(model.isRedDot());
}

}  // namespace
