#include "app/tournament_state.h"

#include <gtest/gtest.h>

#include "app/test_brackets.h"
#include "core/time_manager.h"

namespace {

TEST(TournamentStage, FollowsTheClock) {
  TOURNAMENT_INFO tournament;
  EXPECT_EQ(tournament.stageEnd(), std::nullopt);
  constexpr int64_t semiFinal = 1'800'000'000;
  tournament.info = threeStages<P_GC_TOURNAMENT_INFO>(semiFinal);
  for (const auto [seconds, stage] : {std::pair{-2000, 3},
                                      {-950, 3},
                                      {-295, 3},
                                      {-290, 2},
                                      {0, 2},
                                      {605, 2},
                                      {610, 1},
                                      {900, 1},
                                      {9000, 1}}) {
    TimeManager::SetUTCStandard(semiFinal + seconds);
    EXPECT_EQ(tournament.stage(), stage) << seconds;
  }
}

TEST(LeagueTournament, WhoIsOutSeesAGroupThatTheStageHas) {
  LEAGUE_TOURNAMENT_INFO league;
  league._tournamentPlayInfo.emplace().group = 2;
  EXPECT_EQ(league.ownGroup(), 2);
  league.matchTableInfo.emplace().groupCount = 1;
  EXPECT_EQ(league.ownGroup(), 1);
}

}  // namespace
