#include "platform/sdk/play_game.h"

namespace Tessly::PlayGame {

using namespace PrivateTessly;

namespace {
constexpr Plugin plugin{"PlayGamePlugin"};
}

void SignIn(Callback<> callback) { plugin.ask("SignIn", plain(callback)); }
void SignOut(Callback<> callback) { plugin.ask("SignOut", plain(callback)); }
bool IsAuthenticated() { return plugin.flag("IsAuthenticated"); }

void ShowLeaderboardByUI(Text leaderboardId, Callback<> callback) {
  plugin.ask("ShowLeaderboardByUI", plain(callback), leaderboardId);
}

void ReportScore(int64_t score, Text leaderBoardId, Callback<> callback) {
  plugin.ask("ReportScore", plain(callback), score, leaderBoardId);
}

void ShowAchievementsByUI(Callback<> callback) { plugin.ask("ShowAchievementsByUI", plain(callback)); }

void ReportProgress(Text achId, double step, Callback<> callback) {
  plugin.ask("ReportProgress", plain(callback), achId, decimal(step));
}

void VideoRecording(Callback<> callback) { plugin.ask("VideoRecording", plain(callback)); }
void ResetAll(bool achievementToo, Callback<> callback) { notSupported(plain(callback)); }

}  // namespace Tessly::PlayGame
