/*
 * Checks three rules of the odd season: when its mark shows, when a reward is due, and which step
 * follows a loaded list. The fixture writes a schedule into the shared oddSeason() and sets the
 * clock to its start. The tests then change the player's state or move the clock.
 */
#include "society/rankings/odd_season.h"

#include <gmock/gmock.h>

#include "app/remembered.h"
#include "core/time_manager.h"
#include "rules/alert_marks.h"

namespace {

constexpr int64_t start = 20'000 * TimeManager::DAY_SEC;

struct OddSeasons : testing::Test {
  OddSeasons() {
    oddSeason().OddRankingSchedule = {1,           start,       start + 100, start + 100, start + 200,
                                      start + 300, start + 400, false,       10};
    at(0);
  }
  static void at(int64_t second) { TimeManager::SetUTCStandard(start + second); }
};

TEST_F(OddSeasons, AreMarkedUntilOpenedAndWhileTheirRewardWaits) {
  EXPECT_TRUE(isMarked(Mark::oddRanking));
  remembered::openedOddRanking.set(std::to_string(start));
  EXPECT_FALSE(isMarked(Mark::oddRanking));
  at(300);
  EXPECT_FALSE(isMarked(Mark::oddRanking));
  oddSeason().UserOddRankingInfo.group = 0;
  EXPECT_TRUE(isMarked(Mark::oddRanking));
  oddSeason().UserOddRankingInfo.rewarded = 1;
  EXPECT_FALSE(isMarked(Mark::oddRanking));
}

TEST_F(OddSeasons, OweNoRewardBeforeItsTimeIsKnown) {
  oddSeason().UserOddRankingInfo.group = 0;
  // With group 0 a reward could be due, so only the unknown times, both -1, hold it back.
  oddSeason().OddRankingSchedule.rewardStartTime = oddSeason().OddRankingSchedule.rewardEndTime = -1;
  EXPECT_FALSE(oddSeason().isRewardDue());
}

TEST_F(OddSeasons, ShowTheListOnceItIsLongEnough) {
  using enum OddSeason::Step;
  const auto after = [](int64_t second, int64_t entries) {
    at(second);
    return oddSeason().afterList(entries);
  };
  // Braces evaluate from left to right, so each result belongs to its own second. The 10 entries
  // match the schedule's last field: 9 at second 50 are too few.
  EXPECT_THAT((std::array{after(50, 9), after(50, 10), after(150, 0), after(250, 10), after(350, 10)}),
              testing::ElementsAre(showWithoutList, showList, showList, showWithoutList, askForReward));
}

}  // namespace
