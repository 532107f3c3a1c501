/*
 * Runs the store's services against a replaced desktop back end and counts the recorded
 * PlayGamePlugin calls, once with a player who is signed in there and once without.
 */
#include "platform/front/game_services.h"

#include "net/messages/missions.h"
#include "platform/desktop/back_end.h"
#include "testing/playing.h"

namespace {

using Front = Playing;

TEST_F(Front, TheStoresServicesHearOnlyOfThoseSignedInThere) {
  for (const bool isSignedIn : {false, true}) {
    desktop::replace("PlayGamePlugin.IsAuthenticated", desktop::returns(isSignedIn));
    desktop::recordCalls();
    GPGSController::Leaderboard_SetScore(5);
    GPGSController::Achievement_Unlock("first_win");
    GPGSController::ShowAchievement();
    GPGSController::ShowLeaderBoard();
    pass(0.2);
    // The count must equal isSignedIn as a number: 0 in the first round, 1 in the second.
    for (const std::string call :
         {"ReportScore", "ReportProgress", "ShowAchievementsByUI", "ShowLeaderboardByUI"})
      EXPECT_EQ(desktop::heard("PlayGamePlugin." + call).size(), size_t(isSignedIn)) << call;
  }
}

TEST_F(Front, AnAchievementOfAMissionIsReportedOnce) {
  desktop::replace("PlayGamePlugin.IsAuthenticated", desktop::returns(true));
  desktop::recordCalls();
  P_GC_REWARD_USER_MISSION_ACHIEVE told;
  player().send(told);
  pass(0.5);
  // The message without a google key comes first, so a report found here could not stem from the
  // later one.
  EXPECT_TRUE(desktop::heard("PlayGamePlugin.ReportProgress").empty());
  told.google = "first_win";
  player().send(told);
  pass(0.5);
  const auto reported = desktop::heard("PlayGamePlugin.ReportProgress");
  ASSERT_EQ(reported.size(), 1u);
  // The key is passed on unchanged, with 100 per cent as the progress.
  EXPECT_EQ(reported[0].text(0) + ' ' + reported[0].text(1), "first_win 100");
}

}  // namespace
