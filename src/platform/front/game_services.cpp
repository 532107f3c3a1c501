/*
 * Passes achievements and scores to Play Games. Apart from SignIn, the calls to the service are
 * made after IsLogin() has agreed, and their results go to the log through logged(). Achievements
 * also arrive from the server: the handler achieved takes the key from a mission's reward message
 * and hands it to Achievement_Unlock().
 */
#include "platform/front/game_services.h"

#include "core/deployment.h"
#include "core/mlog.h"
#include "net/game/wire.h"
#include "net/messages/missions.h"
#include "platform/sdk/play_game.h"
#include "ui/popup_manager.h"

namespace PlayGame = Tessly::PlayGame;

namespace {

// Builds a callback that owns its copy of the name, as it may run after the caller has returned.
// The trailing pack lets it serve callbacks with different further arguments.
auto logged(std::string what) {
  return [what](const Tessly::Result& result, const auto&...) {
    MLog::Log("[TesslyPlayGameService] " + what + " - " + result.ToString());
  };
}

std::string leaderBoardId() { return deployment().text("leaderboard_id"); }

const net::OnMessage achieved{[](const P_GC_REWARD_USER_MISSION_ACHIEVE& achievement) {
  if (!achievement.google.empty()) GPGSController::Achievement_Unlock(achievement.google.str());
}};

}  // namespace

void GPGSController::Login() {
  PlayGame::SignIn([](const Tessly::Result& result, const auto&...) {
    // Only a success is logged; a failed sign-in passes silently.
    if (result.Success) logged("SignIn")(result);
  });
}

bool GPGSController::IsLogin() { return PlayGame::IsAuthenticated(); }

void GPGSController::Achievement_Unlock(const std::string& key) {
  constexpr int done = 100;  // per cent
  if (IsLogin()) PlayGame::ReportProgress(key, done, logged("ReportProgress"));
}

void GPGSController::ShowAchievement() {
  if (IsLogin()) PlayGame::ShowAchievementsByUI(logged("ShowAchievementsUI"));
}

void GPGSController::Leaderboard_SetScore(int64_t score) {
  if (IsLogin()) PlayGame::ReportScore(score, leaderBoardId(), logged("ReportScore"));
}

void GPGSController::ShowLeaderBoard() {
  if (IsLogin()) PlayGame::ShowLeaderboardByUI(leaderBoardId(), logged("ShowLeaderboardUI"));
}

void GPGSController::LaunchVideoRecordUI() { PopupManager::ShowToastID("do_not_support"); }
