#include "core/time_manager.h"
#include "data/records/define.h"
#include "missions/board/mission_manager.h"
#include "missions/guide/test_guide.h"
#include "servers/missions.h"
#include "session/ads_manager.h"

namespace {

using MissionsOfTheWeek = EventGuideMissions;

TEST_F(MissionsOfTheWeek, TheWeekIsOverWithItsLastMission) {
  tap("guide_mission/btn_link");
  pass(1);
  for (int mission = 1; mission <= 3; ++mission) {
    for (const int32_t done : {Define::MISSION_LOG_TYPE::MLT_PLAY_TYPE_GRADE_AND_GUILD,
                               Define::MISSION_LOG_TYPE::MLT_PLAY_TYPE_GRADE_AND_GUILD_WIN})
      servers::countMission(player(), done, 3);
    pass(0.5);
    tap("btn_all/btn_reward");
    pass(0.7);
    tap("btn_ok");
    pass(1);
    if (mission == 3) picture("week_last");
    tap("btn_ok");
    pass(1);
  }
  EXPECT_EQ(popups(), 0);
  picture("week_over");
  servers().clock.set(servers().clock.now() + 7 * TimeManager::DAY_SEC);
  restart();
  pass(3);
  while (popups() > 0) {
    back();
    pass(0.5);
  }
  tap("guide_mission/btn_link");
  pass(1);
  EXPECT_TRUE(shows(text::of("week_mission_number", 1))) << "a new week";
}

TEST_F(MissionsOfTheWeek, TheWeeksMissionIsClaimedAndTheNextOneComes) {
  const size_t before = mails();
  tap("guide_mission/btn_link");
  pass(1);
  picture("week_mission");
  EXPECT_TRUE(shows(text::of("week_mission_number", 1)));
  tap("PI_ITEM");
  pass(0.7);
  picture("week_preview");
  back();
  complete();
  picture("week_complete");
  EXPECT_EQ(textOf("btn_all/btn_reward"), text::of("week_to_reward"))
      << "which is not paid before the next popup";
  tap("btn_all/btn_reward");
  pass(0.7);
  picture("week_reward");
  tap("btn_ok");
  pass(1);
  picture("week_paid");
  tap("btn_ok");
  pass(0.7);
  picture("week_next");
  EXPECT_TRUE(shows(text::of("week_mission_number", 2)));
  EXPECT_EQ(mails(), before + 1);
  missionManager().WebGetMissionDatas();
  pass(1);
  EXPECT_TRUE(shows(text::of("week_mission_number", 2))) << "the first one is no longer listed";
}

TEST_F(MissionsOfTheWeek, AnAdvertBringsAnotherMissionOfTheWeekOrPaysMore) {
  AdsManager::Initialize();
  waitUntil([] { return AdsManager::CanAds(ADVERTISING_TYPE::AD_MISSION_WEEK_CHANGE); });
  const size_t before = mails();
  tap("guide_mission/btn_link");
  pass(0.7);
  picture("week_exchange");
  tap("btn_change_ad");
  waitFor("@stand_in_advert_question");
  tap("btn_ok");
  waitFor("@weekly_mission_change_complete");
  EXPECT_TRUE(shows(text::of("mission_ranked_win", 2)));
  EXPECT_EQ(missionManager().GetUserMissions(Define::USER_MISSION_TYPE::MT_WEEK).size(), 3u)
      << "another one is the last now";
  pass(1);
  picture("week_exchanged");
  servers::countMission(player(), Define::MISSION_LOG_TYPE::MLT_PLAY_TYPE_GRADE_AND_GUILD_WIN, 2);
  pass(0.5);
  tap("btn_all/btn_reward");
  tap("btn_ad_Plus");
  waitFor("@stand_in_advert_question");
  tap("btn_ok");
  pass(1);
  picture("week_paid_more");
  EXPECT_TRUE(shows("Gold 10,000 + Diamonds 10"));
  EXPECT_EQ(mails(), before + 2);
}

TEST_F(MissionsOfTheWeek, AnAdvertBringsAnotherOneHoweverManyWereExchanged) {
  const auto exchange = [this] {
    waitUntil([] { return AdsManager::CanAds(ADVERTISING_TYPE::AD_MISSION_WEEK_CHANGE); });
    tap("guide_mission/btn_link");
    pass(0.7);
    const std::string before = textOf("mission_goal/lb_mission");
    tap("btn_change_ad");
    tap("btn_ok");
    waitFor("@weekly_mission_change_complete");
    pass(1);
    EXPECT_NE(textOf("mission_goal/lb_mission"), before);
    back();
    pass(61);
  };
  for (int day = 0; day < 2; ++day) {
    AdsManager::Initialize();
    for (int i = 0; i < 3; ++i) exchange();
    servers().clock.set(servers().clock.tomorrow());
    restart();
    pass(3);
    while (popups() > 0) {
      back();
      pass(0.5);
    }
  }
}

}  // namespace
