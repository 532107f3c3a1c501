/*
 * Moves the clock and checks whether a scene's way back leads to the scene itself. The first test
 * fills in the times of the cup and the league by hand and tries the seconds around both ends of
 * each scene's span. The second takes an announced cup for which the player has applied, and
 * compares a second within a round with one between rounds.
 */
#include <gtest/gtest.h>

#include "app/scene_flow.h"
#include "app/tournament_state.h"
#include "core/time_manager.h"
#include "tournament/shared/test_contests.h"

namespace {

TEST(TheWayBack, LeadsToATournamentsScreenOnlyInItsPhase) {
  auto& info = cup().info.emplace();
  info.timestampForRegistrationBegin = 100;
  info.timestampForRegistrationEnd = 200;
  info.timestampForDoingMatchBegin = 300;
  info.timestampForDoingMatchEnd = 400;
  info.timestampForShowResultBegin = 500;
  info.timestampForShowResultEnd = 600;
  league().info.emplace();
  LEAGUE_TOURNAMENT_TIME_INFO& times = league().timeInfo.emplace();
  times.registStartTime = 111;
  times.registEndTime = 200;  // the way there is open some seconds early
  times.matchStartTime = 300;
  times.matchEndTime = 400;
  times.resultGuideStartTime = 500;
  times.resultGuideEndTime = 600;
  times.userCount = 4;
  // The final runs from 350 to 400, so the bracket's last second below is 349, while the final's
  // own screen stays open until 600.
  times.stageStartTime = {350, 300};
  times.stageEndTime = {400, 350};  // the final first
  struct Case {
    int32_t scene, first, last;
  };
  // A phase starts one second after its begin time: the cup's registration begins at 100, so 100
  // still leads elsewhere and 101 to the scene.
  for (const auto& [scene, first, last] : {Case{SCENE::SCENE_TOURNAMENT_LOBBY, 101, 300},
                                           {SCENE::SCENE_TOURNAMENT_MATCH, 301, 500},
                                           {SCENE::SCENE_TOURNAMENT_REWARD, 501, 600},
                                           {SCENE::SCENE_LEAGUE_TOURNAMENT_LOBBY, 101, 300},
                                           {SCENE::SCENE_LEAGUE_TOURNAMENT_MATCH, 301, 349},
                                           {SCENE::SCENE_LEAGUE_TOURNAMENT_FINAL_MATCH, 301, 600},
                                           {SCENE::SCENE_LEAGUE_TOURNAMENT_REWARD, 501, 600}})
    for (const int32_t time : {first - 1, first, last, last + 1}) {
      TimeManager::SetUTCStandard(time);
      EXPECT_EQ(SceneRules::of(scene).backTo() == scene, first <= time && time <= last)
          << scene << ' ' << time;
    }
}

TEST_F(Contests, LeadWhoStillPlaysInTheCupBackToTheirLoadoutsBetweenItsRounds) {
  announceCup();
  auto& own = *cup()._tournamentPlayInfo;
  own.isApplyed = true;
  own.tindex = 3;
  const auto staysAt = [](int64_t seconds) {
    at(seconds);
    return SceneRules::of(SCENE::SCENE_TOURNAMENT_LOBBY).backTo() == SCENE::SCENE_TOURNAMENT_LOBBY;
  };
  EXPECT_FALSE(staysAt(1150)) << "a round is played";
  EXPECT_TRUE(staysAt(1500));
  // Only the result changes, not the second, so it alone shuts the way.
  own.matchResult = Define::TOURNAMENT_MATCH_RESULT::TMR_LOSE;
  EXPECT_FALSE(staysAt(1500));
}

}  // namespace
