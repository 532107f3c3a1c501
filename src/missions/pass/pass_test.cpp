#include "app/content_records.h"
#include "app/event_states.h"
#include "app/game_global.h"
#include "app/lead_to.h"
#include "commerce/billing/test_store.h"
#include "core/time_manager.h"
#include "net/messages/season_pass.h"
#include "servers/duelist_pass.h"
#include "servers/mailbox.h"
#include "testing/playing.h"
#include "text/price_texts.h"
#include "ui/news.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"
#include "ui/scene_message_ex.h"

namespace {

struct SeasonPassScreen : Playing {
  void SetUp() override {
    Playing::SetUp();
    signInAtPlatform(player());
  }
  static const USER_DUELIST_INFO& own() { return duelistPass().UserDuelistInfo; }
  size_t mails() { return player().state<servers::Mailbox>().mails.size(); }
  void openPass() {
    go(SCENE_DUELIST_PASS);
    pass(0.8);
  }
};

TEST_F(SeasonPassScreen, PointsOpenFreeRewardsAndThePaidTracksOpenWhenBought) {
  openPass();
  picture("pass");
  EXPECT_TRUE(sees("btn_special/Label"));
  const size_t before = mails();
  tap("btn_reward");
  waitFor("@AD_reward_alert_desc");
  pass(0.5);
  picture("pass_free_taken");
  EXPECT_EQ(own().rewardLevelFree, 4);
  EXPECT_EQ(own().rewardLevelSpecial, 0);
  EXPECT_EQ(mails(), before + 2);
  tap("btn_reward");
  waitFor("@siege_daily_reward_not_exists_reward_info");
  picture("pass_nothing_left");

  tap("btn_special/btn");
  picture("pass_asks");
  tap("btn_ok");
  tap("@stand_in_store_buy");
  pass(2);
  waitUntil([] { return own().id == 1; });
  while (popups() > 0) back();
  pass(0.5);
  picture("pass_special");
  tap("btn_reward");
  waitFor("@AD_reward_alert_desc");
  EXPECT_EQ(own().rewardLevelSpecial, 4);
  EXPECT_FALSE(sees("btn_special/Label"));

  tap("btn_premium/btn");
  picture("pass_asks_the_difference");
  EXPECT_TRUE(shows(GetPriceTierString(5)));
  tap("btn_ok");
  tap("@stand_in_store_buy");
  pass(2);
  waitUntil([] { return own().id == 3; });
  pass(4);
  back();  // the VIP grade has risen
  pass(0.5);
  picture("pass_premium");
  tap({"DuelistPassLevelItem_premium", "3"});
  waitFor("@AD_reward_alert_desc");
  EXPECT_EQ(own().rewardLevelPrimium, 3) << "with those before it";
}

TEST_F(SeasonPassScreen, APassThatArrivesMeanwhileChangesThePriceThatIsAsked) {
  openPass();
  tap("btn_premium/btn");
  EXPECT_TRUE(shows(GetPriceTierString(10)));
  const auto arrives = [this](int32_t kind) {
    player().state<servers::SeasonPass>().info.id = kind;
    NetworkProcess::Send_CG_REFRESH_DUELIST_INFO();
    waitUntil([=] { return own().id == kind; });
  };
  arrives(1);
  tap("btn_ok");
  EXPECT_TRUE(shows(GetPriceTierString(5)));
  arrives(3);
  tap("btn_ok");
  pass(1);
  EXPECT_EQ(popups(), 0) << "there is nothing left to buy";
}

TEST_F(SeasonPassScreen, NothingIsOfferedAboveIt) {
  const auto offer = std::exchange(SceneMessageEx::offerAtEntry,
                                   [] { PopupManager::ShowPopupEx({.message = "Only today!"}); });
  openPass();
  SceneMessageEx::offerAtEntry = offer;
  EXPECT_FALSE(shows("Only today!"));
}

TEST_F(SeasonPassScreen, WhoHasRewardsLeftIsToldBeforeItsEnd) {
  duelistPass().UserDuelistScheduleInfo.endTime = now() + 2 * TimeManager::DAY_SEC - 10;
  waitFor("lost");
  pass(0.5);
  picture("pass_ends");
  EXPECT_TRUE(shows("47:59:")) << "three days, begun ones counted, would be too late";
  pass(60);
  EXPECT_TRUE(shows("47:58:"));
  leadTo(SCENE_SHOP);
  pass(2);
  go(SCENE_LOBBY);
  pass(1);
  duelistPass().UserDuelistScheduleInfo.endTime = now() + TimeManager::DAY_SEC;
  waitFor("lost");
  pass(0.5);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE_DUELIST_PASS; });
  back();
  pass(3);
  EXPECT_EQ(popups(), 0) << "once a day";
}

TEST_F(SeasonPassScreen, ASeasonThatIsLongOverIsNotToldAtEachLogin) {
  servers().replace([](servers::Player& player, const P_CG_REFRESH_DUELIST_SCHEDULE&) {
    P_GC_REFRESH_DUELIST_SCHEDULE reply;
    reply.endTime = player.servers.clock.now() - TimeManager::DAY_SEC;
    player.send(reply);
  });
  restart();
  pass(3);
  EXPECT_FALSE(shows("@duelist_pass_reset_alert_desc"));
}

TEST_F(SeasonPassScreen, WhoTakesThemOnTheLastDayIsToldAlsoOfWhatTheyEarnAfterwards) {
  const char* const reminder = "Your pass ends in";
  const int64_t lastDay = duelistPass().UserDuelistScheduleInfo.endTime - TimeManager::DAY_SEC / 2;
  servers().clock.set(lastDay);
  TimeManager::SetUTCStandard(lastDay);
  waitFor(reminder, 20);
  tap("btn_ok");
  tap("btn_reward");
  waitFor("@AD_reward_alert_desc");
  back();
  pass(3);
  EXPECT_FALSE(shows(reminder));
  ++player().state<servers::SeasonPass>().info.level;
  NetworkProcess::Send_CG_REFRESH_DUELIST_INFO();
  waitFor(reminder);
  tap("btn_cancel");
  pass(3);
  EXPECT_FALSE(shows(reminder));
}

TEST_F(SeasonPassScreen, MembersSeeWhatTheirClassAdds) {
  global().ownRecords().UserMembershipInfo = {.groupID = 1,
                                              .classType = Define::MEMBERSHIP_CLASS_TYPE::CLASS_S};
  openPass();
  tap("Balloon_Membership/Btn_info");
  pass(0.3);
  picture("pass_member");
  EXPECT_TRUE(shows("Your membership adds 20 points"));
}

TEST_F(SeasonPassScreen, ALevelIsBoughtWithDiamonds) {
  openPass();
  const int64_t diamonds = player().wallet.cash_value;
  tap("btn_level");
  picture("pass_level_asks");
  tap("Buy");
  pass(3.5);
  picture("pass_level_bought");
  EXPECT_EQ(own().level, 5);
  EXPECT_LT(player().wallet.cash_value, diamonds);
  EXPECT_EQ(textOf("Anchor/right/Level"), "5");
}

TEST_F(SeasonPassScreen, ARefusedRewardCanBeTakenAgain) {
  openPass();
  servers().refuse<P_CG_REWARD_DUELIST>(PACKET_ERROR_CODE::ERROR_REWARD_DUELIST);
  tap("btn_reward");
  pass(1);
  EXPECT_EQ(servers().heard<P_CG_REWARD_DUELIST>().size(), 1u);
  while (popups() > 0) back();
  servers().restore();
  tap("btn_reward");
  waitFor("Your reward is in the mailbox");
  EXPECT_EQ(own().rewardLevelFree, 4);
}

TEST_F(SeasonPassScreen, ACallToAMatchCanBeAnsweredWhileManyRewardsAreTaken) {
  openPass();
  servers().delay<P_CG_REWARD_DUELIST>(2);
  servers().clock.after(0.2, [] { tellAtOnce({.popupType = PopupType::OKCANCEL}); });
  tap("btn_reward");
  EXPECT_TRUE(canTap("btn_cancel"));
  EXPECT_LT(servers().heard<P_CG_REWARD_DUELIST>().size(), 3u);
  tap("btn_cancel");
  waitFor("@AD_reward_alert_desc");
  EXPECT_EQ(own().rewardLevelFree, 4);
}

TEST_F(SeasonPassScreen, AConnectionLostOnTheWayLosesNoReward) {
  openPass();
  servers().delay<P_CG_REWARD_DUELIST>(servers::Servers::forever);
  tap("btn_reward");
  pass(1);
  servers().restore();
  servers().cut();
  waitFor(connectionLost);
  tap("OK");
  pass(1);
  restart();
  openPass();
  tap("btn_reward");
  waitFor("@AD_reward_alert_desc");
  EXPECT_EQ(own().rewardLevelFree, 4);
}

// The screen is kept for the next visit.
TEST_F(SeasonPassScreen, AnEndInTheMiddleOfManyRewardsHoldsUpNoneOfTheNextPass) {
  duelistPass().UserDuelistScheduleInfo.endTime = now() + 3;
  openPass();
  servers().delay<P_CG_REWARD_DUELIST>(2);
  tap("btn_reward");
  waitUntil([this] { return scene() == SCENE_LOBBY; });
  servers().restore();
  pass(3);
  EXPECT_EQ(own().rewardLevelFree, 3);
  openPass();
  tap("btn_reward");
  waitFor("Your reward is in the mailbox");
  EXPECT_EQ(own().rewardLevelFree, 4);
}

TEST_F(SeasonPassScreen, TheSeasonsEndLeadsToTheLobby) {
  openPass();
  const int64_t end = duelistPass().UserDuelistScheduleInfo.endTime + 1;
  servers().clock.set(end);
  TimeManager::SetUTCStandard(end);
  waitUntil([this] { return scene() == SCENE_LOBBY; });
}

struct NewcomersPass : SeasonPassScreen {
  NewcomersPass() { startsByItself = false; }
};
TEST_F(NewcomersPass, EndsWithThePlayersOwnTime) {
  USER_DUELIST_INFO& held = player().state<servers::SeasonPass>().info;
  held.id = 10;
  held.limitTime = servers().clock.now() + 300'000;
  start();
  openPass();
  picture("pass_of_newcomers");
  EXPECT_TRUE(shows("@duelist_newbie_pass"));
  EXPECT_TRUE(shows(text::of("duelist_newbie_reset_time", "4d")));
  tap("btn_reward");
  waitFor("@AD_reward_alert_desc");
  EXPECT_EQ(own().rewardLevelFree, 4);
}

struct KoreanPass : SeasonPassScreen {
  KoreanPass() { language = "kr"; }
};
TEST_F(KoreanPass, FitsItsScreen) {
  openPass();
  picture("pass_kr");
}

TEST_F(SeasonPassScreen, ATrackThatIsRefusedHoldsUpNoOther) {
  USER_DUELIST_INFO bought = own();
  bought.id = 1;
  duelistPass().SetUserDuelistInfo(bought);
  openPass();  // the servers know of no special pass
  tap("btn_reward");
  waitUntil([] { return own().rewardLevelFree == 4; });
  pass(1);
  EXPECT_EQ(servers().heard<P_CG_REWARD_DUELIST>().size(), 3u);
}

}  // namespace
