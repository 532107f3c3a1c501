/*
 * Pins down the rules of the mission manager: when a mission is valid, when it ends, which
 * definitions it keeps and which rewards count as claimable. The fixture sets the clock to a known
 * moment; tests feed definitions through add() and the player's steps through progress(), then ask
 * the manager. Both write into the one shared manager, and their order matters where a rule looks
 * at what is already stored.
 */
#include "missions/board/mission_manager.h"

#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/define.h"

namespace {

using Type = Define::USER_MISSION_TYPE;
using Category = Define::MISSION_CATEGORY;
using Log = Define::MISSION_LOG_TYPE;
using testing::ElementsAre;

constexpr int64_t day = TimeManager::DAY_SEC;

// Also the base of the period fixture, so the clock is set before that one builds its missions.
struct MissionRules : testing::Test {
  static constexpr int64_t now = 1'781'697'600;  // a Wednesday, at noon
  MissionRules() { TimeManager::SetUTCStandard(now); }

  void add(MissionInfo mission) {
    // A category of 0 counts as not set. The chain test brings its own, which is kept.
    if (mission.mission_category == 0) mission.mission_category = Category::MC_EVENT;
    missions.AddOrUpdateMissionInfo(std::make_shared<const MissionInfo>(std::move(mission)));
  }
  static MissionInfo mission(int32_t type, int64_t seq, int64_t goal = 1) {
    MissionInfo one;
    one.mission_type = type;
    one.mission_seq = seq;
    one.complete.key = Log::MLT_CONNECTED;
    one.complete.value = goal;
    one.end_time = now + day;
    return one;
  }
  // cval is measured against the goal from mission(), 1 unless told otherwise; rval marks the
  // reward as taken. begin matters for bought missions, whose days are counted from it.
  void progress(int32_t type, int64_t seq, int64_t cval, bool rval = false, int64_t begin = 0) {
    missions.AddOrUpdateUserMissionInfo(
        USER_MISSION_INFO{
            .mission_type = type, .mission_seq = seq, .cval = cval, .rval = rval, .begin_time = begin},
        -1);
  }
  MissionManager& missions = missionManager();
};

// The start is let in at now + 5 but not at now + 6, and a start of 0 holds nothing back. The end
// is exclusive: a mission that ends at now is over.
TEST_F(MissionRules, AMissionBeginsFiveSecondsEarlyAndEndsOnTime) {
  MissionInfo one = mission(Type::MT_DAILY, 1);
  one.start_time = now + 5;
  EXPECT_TRUE(missions.IsValidMission(one));
  one.start_time = now + 6;
  EXPECT_FALSE(missions.IsValidMission(one));
  one.start_time = 0;
  one.end_time = now + 1;
  EXPECT_TRUE(missions.IsValidMission(one));
  one.end_time = now;
  EXPECT_FALSE(missions.IsValidMission(one));
}

// Three days from yesterday's purchase end at now - 1 day + 3 days = now + 2 days, whatever
// end_time mission() put in. The part has no progress of its own and finds the purchase through
// mainSeq.
TEST_F(MissionRules, ABoughtMissionAndItsPartsRunFromThePurchaseOn) {
  MissionInfo main = mission(Type::MT_PURCHASE_MAIN, 9), part = mission(Type::MT_PURCHASE_SUB, 91);
  main.days = part.days = 3;
  part.mainSeq = 9;
  progress(Type::MT_PURCHASE_MAIN, 9, 0, false, now - day);
  EXPECT_EQ(missions.end_time(main), now + 2 * day);
  EXPECT_EQ(missions.end_time(part), now + 2 * day);
}

// With the stamp's time at now, what remains is the weeks still to follow: (4 - 1) * 7 = 21 days
// in the first week, 0 in the fourth. NORMAL falls back on the mission's own end, one day ahead.
TEST_F(MissionRules, NewcomersMissionsLastAsLongAsTheirWeeks) {
  using enum Define::USER_STAMP_TYPE::Type;
  MissionInfo one = mission(Type::MT_CALENDAR, 1);
  one.requirement_type = NEWBIE_ALL;
  const auto endFor = [&](int32_t stamp) {
    global().ownRecords().userStampInfo = {stamp, now};
    return (missions.end_time(one) - now) / day;
  };
  EXPECT_THAT((std::array{endFor(NEWBIE_1WEEK), endFor(NEWBIE_2WEEK), endFor(NEWBIE_3WEEK),
                          endFor(NEWBIE_4WEEK), endFor(NORMAL)}),
              ElementsAre(21, 14, 7, 0, 1));
}

// The progress has to come before add(), because the reward is looked at when the definition
// arrives. Guide missions are kept all the same.
TEST_F(MissionRules, WhatWasRewardedIsNotStoredAgain) {
  progress(Type::MT_DAILY, 1, 1, true);
  progress(Type::MT_GUIDE, 2, 1, true);
  add(mission(Type::MT_DAILY, 1));
  add(mission(Type::MT_GUIDE, 2));
  EXPECT_FALSE(missions.GetMission({Type::MT_DAILY, 1}));
  EXPECT_TRUE(missions.GetMission({Type::MT_GUIDE, 2}));
}

// Group 1 is owned and its reward taken, which leaves group 2 to be sold.
TEST_F(MissionRules, WhoHasFinishedTheBoughtMissionsMayBuyTheNext) {
  global().ownRecords().privilegeInfo.purchase_mission = 1;
  progress(Type::MT_PURCHASE_MAIN, 1, 1, true);
  for (const int32_t group : {1, 2}) {
    MissionInfo main = mission(Type::MT_PURCHASE_MAIN, group);
    main.purchase_group = group;
    add(main);
  }
  EXPECT_TRUE(missions.CanBuyPurchaseMission());
}

// Days 1, 2 and 4 get the missions 11, 12 and 14. The tests rely on the gap at day 3.
struct MissionsOfAPeriod : MissionRules {
  MissionsOfAPeriod() {
    for (const int32_t weekDay : {1, 2, 4}) {
      auto part = std::make_shared<MissionInfo>(mission(Type::MT_PERIOD_SUB, 10 + weekDay));
      part->week_day = weekDay;
      main.missions.push_back(part);
    }
  }
  // Adding main again under the same key replaces its earlier start, so a test can move the
  // period.
  int32_t startedDaysAgo(double days) {  // returns which day is today
    main.start_time = now - static_cast<int64_t>(days * day);
    add(main);
    return missions.GetTodaysDayNumOfPeriod();
  }
  MissionInfo main = mission(Type::MT_PERIOD_MAIN, 1);
};

// Two and a half days in is the third day, which has no mission, so day 2 is the answer. After ten
// days it stays at 4, the last day there is.
TEST_F(MissionsOfAPeriod, TodayIsTheLatestDayThatHasAny) {
  EXPECT_EQ(missions.GetTodaysDayNumOfPeriod(), 1) << "without such missions";
  EXPECT_EQ(startedDaysAgo(2.5), 2);
  EXPECT_EQ(startedDaysAgo(10), 4);
}

// Both missions are at their goal. After 1.5 days it is the second day, so only 11 counts.
TEST_F(MissionsOfAPeriod, PayOnceTheirDayHasCome) {
  for (const int32_t weekDay : {1, 4}) progress(Type::MT_PERIOD_SUB, 10 + weekDay, 1);
  startedDaysAgo(10);
  EXPECT_EQ(missions.GetRewardPossiblePeriodMissionCount(MissionManager::allDays), 2);
  startedDaysAgo(1.5);
  EXPECT_EQ(missions.GetRewardPossiblePeriodMissionCount(MissionManager::allDays), 1)
      << "the fourth day lies ahead";
}

// Step 1 is rewarded, so step 2 is the first one left. At 0 it holds back step 3, which is already
// at its goal; once step 2 gets there the count is 1, not 2.
TEST_F(MissionRules, OnlyTheFirstMissionOfAChainThatIsLeftCounts) {
  global().ownRecords().userStampInfo = {Define::USER_STAMP_TYPE::NEWBIE_1WEEK, now + day};
  for (int32_t step = 1; step <= 3; ++step) {
    MissionInfo one = mission(Type::MT_CONTENTS, step);
    one.mission_category = Category::MC_CONTENTS;
    one.mission_group = 1;
    one.mission_groupseq = step;
    one.contents.eUserType = MissionInfo::Newbie;
    add(one);
  }
  progress(Type::MT_CONTENTS, 1, 1, true);
  progress(Type::MT_CONTENTS, 2, 0);
  progress(Type::MT_CONTENTS, 3, 1);
  EXPECT_EQ(missions.GetContentsMissionRewardPossibleMissionCount(), 0);
  progress(Type::MT_CONTENTS, 2, 1);
  EXPECT_EQ(missions.GetContentsMissionRewardPossibleMissionCount(), 1);
}

}  // namespace
