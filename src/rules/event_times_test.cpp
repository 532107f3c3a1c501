#include "rules/event_times.h"

#include "app/game_global.h"
#include "app/schedules.h"
#include "core/time_manager.h"
#include "core/time_window.h"
#include "data/records/web_guild.h"
#include "data/tables/test_tables.h"

namespace {

constexpr int64_t today = 20'000 * TimeManager::DAY_SEC;

struct EventTimes : TablesTest {
  EventTimes() { at(today); }
  static void at(int64_t time) { TimeManager::SetUTCStandard(time); }
};

TEST_F(EventTimes, TheGuildsMatchesEndWithTheFirstThatIsMissing) {
  GuildWeekRankInfo week;
  week.thisWeekStartTime = 1000;
  week.matchableSeconds = {{{10, 20}, {30, 40}, {-1, -1}, {0, 0}}};
  const std::vector<TimeWindow> matches = util::guildMatchTimes(week);
  ASSERT_EQ(matches.size(), 2u);
  EXPECT_EQ(matches[1].start, 1030);
  EXPECT_EQ(matches[1].end, 1040);
}

TEST_F(EventTimes, TheUniverseChannelKeepsItsHours) {
  tables.put("Channel_Open_Info",
             "isUseUniverseChannel | universePhase[1].startSecond | universePhase[1].endSecond",
             {"1 | 36000 | 43200"});
  for (const auto& [second, isOpen] : {std::pair{35'999, false}, {36'000, true}, {43'200, false}}) {
    at(today + second);
    EXPECT_EQ(util::IsUniverseTime(), isOpen) << second;
  }
}

TEST_F(EventTimes, ALadderRewardIsAskedForUnlessTheRoundBeforeWasRewarded) {
  USER_GAME_RECORD& record = global().ownRecords().gameRecordInfo;
  record.ladderType = Define::LADDER_TYPE_NEWBIE;
  EXPECT_TRUE(util::IsNeedLadderRankRewardRequest());
  record.ladderType = Define::LADDER_TYPE_NORMAL;
  EXPECT_FALSE(util::IsNeedLadderRankRewardRequest());

  struct Case {
    int ladder, rewardedRound, season, round;
    bool asks;
  };
  record.rewardLadderSeason = 7;
  for (const Case& c : {Case{1, 4, 8, 1, false},
                        {1, 4, 8, 2, true},
                        {2, 4, 8, 1, true},
                        {2, 5, 8, 1, false},
                        {2, 5, 9, 1, true},
                        {2, 2, 7, 3, false},
                        {2, 2, 7, 4, true}}) {
    record.ladderType = c.ladder;
    record.rewardLadderRound = c.rewardedRound;
    Schedules::Round& now = c.ladder == 1 ? schedules()._newbieSchedule[1] : schedules()._geniusSchedule[1];
    now.season = c.season;
    now.round = c.round;
    now.startTime = today;
    now.endTime = today + 1;
    EXPECT_EQ(util::IsNeedLadderRankRewardRequest(), c.asks) << c.ladder << ' ' << c.season << ' ' << c.round;
  }
}

}  // namespace
