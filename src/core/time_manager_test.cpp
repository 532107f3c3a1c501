/*
 * Lets the clock run on the real time of a world's frames and tries the calendar at its edges: a
 * leap day, midnight, summer time and the seconds before 1970. The fixture sets the server's time
 * anew for each test, since the clock is static and outlives them.
 */
#include "core/time_manager.h"

#include <gtest/gtest.h>

#include "engine/world.h"

namespace {

constexpr int64_t noon = 1709208000;  // Thursday, 2024-02-29 12:00:00

struct TimeManagerTest : testing::Test {
  engine::World world;
  TimeManagerTest() { TimeManager::SetUTCStandard(noon); }
};

TEST_F(TimeManagerTest, RunsOnFromWhatTheServerTold) {
  // Stops the game's time but not the real time, which is the one the clock follows.
  world.time.scale = 0;
  world.frame(90.7);
  EXPECT_EQ(now(), noon + 90);

  TimeManager::SendServerTime();
  world.frame(0.4);
  TimeManager::ReceiveServerTime();
  // Starts the count anew, so the 90.7 s from above no longer matter; only the 0.4 s of the
  // request are still added.
  TimeManager::SetUTCStandard(noon);
  TimeManager::SetUTCStandardMillisecond(noon * 1000);
  EXPECT_EQ(now(), noon);
  world.frame(0.7);
  EXPECT_EQ(now(), noon + 1) << "the time that the request took counts";
  EXPECT_NEAR(TimeManager::GetCurrentUTCMillisecondTime(), noon * 1000 + 1100, 1);

  TimeManager::AddTestAddTime(TimeManager::DAY_SEC);
  EXPECT_EQ(TimeManager::NowDay(), 1);
  EXPECT_EQ(TimeManager::NowMonth(), 3);
}

TEST_F(TimeManagerTest, LocalTimesHaveTheSummerTimeOfTheirOwnDay) {
  // Copied below, as setenv may invalidate the pointer.
  const char* before = std::getenv("TZ");
  const std::string zone = before ? before : "";
  EXPECT_NE(TimeManager::ToLocalTime(noon).hour, 13);
  setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);  // while the game runs
  // Leads from 29 February to 30 August, when this zone is two hours ahead of UTC instead of one.
  constexpr int64_t halfAYear = 183 * TimeManager::DAY_SEC;
  EXPECT_EQ(TimeManager::ToLocalTime(noon).hour, 13);
  EXPECT_EQ(TimeManager::ToLocalTime(noon + halfAYear).hour, 14);
  before ? setenv("TZ", zone.c_str(), 1) : unsetenv("TZ");
  tzset();
}

TEST_F(TimeManagerTest, DaysAndHoursAreThoseOfTheCalendar) {
  constexpr int64_t midnight = noon - 12 * TimeManager::HOUR_SEC;
  EXPECT_EQ(TimeManager::NowDayTime(), midnight);
  EXPECT_EQ(TimeManager::NowDayOfWeek(), 4);
  EXPECT_TRUE(TimeManager::IsDayPassed(midnight - 1, -1));
  EXPECT_FALSE(TimeManager::IsDayPassed(midnight, -1));
  EXPECT_TRUE(TimeManager::IsDayPassed(0, -1));
  // Today's midnight is already over at noon, so the next one counts.
  EXPECT_EQ(TimeManager::ClosestHourTime(-1, 0), midnight + TimeManager::DAY_SEC);
  EXPECT_EQ(TimeManager::ClosestHourTime(noon, 12), noon);
  EXPECT_EQ(TimeManager::ClosestHourTime(noon - 1, 12), noon);

  const CalendarTime beforeTheEpoch{1969, 12, 31, 23, 59, 58};
  EXPECT_EQ(TimeManager::ToCalendarTime(-2), beforeTheEpoch);
  EXPECT_EQ(TimeManager::ToUTCTime(beforeTheEpoch), -2);
  EXPECT_EQ(TimeManager::ToUTCTime("2024-02-29 12:00:00"), noon);
  EXPECT_EQ(TimeManager::ToUTCTime("-1"), 0);

  // Goes back to 28 February, so the end of the month has to be found on the 29th.
  TimeManager::SetUTCStandard(noon - TimeManager::DAY_SEC);
  EXPECT_EQ(TimeManager::EndOfThisMonthTime(), midnight + TimeManager::DAY_SEC - 1);
}

}  // namespace
