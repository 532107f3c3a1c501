// Google Play Games, through the platform's SDK.
#pragma once

#include "platform/sdk/plugin.h"

namespace Tessly::PlayGame {

using Text = const std::string&;

void SignIn(Callback<> callback);
void SignOut(Callback<> callback);
bool IsAuthenticated();
void ShowLeaderboardByUI(Text leaderboardId, Callback<> callback);
void ReportScore(int64_t score, Text leaderBoardId, Callback<> callback);
void ShowAchievementsByUI(Callback<> callback);
void ReportProgress(Text achId, double step, Callback<> callback);  // 100 unlocks it
void VideoRecording(Callback<> callback);

// Other platforms' members: here they fail at once as not supported.
void ResetAll(bool achievementToo, Callback<> callback);
void AddStat(Text name, auto statValue, Callback<> callback) {
  PrivateTessly::notSupported(PrivateTessly::plain(callback));
}
void SetStat(Text name, auto statValue, Callback<> callback) {
  PrivateTessly::notSupported(PrivateTessly::plain(callback));
}
template <class T>
void GetStat(Text name, Callback<T> callback) {
  PrivateTessly::notSupported(PrivateTessly::reading(callback, [](const Json& data) {
    if constexpr (std::is_same_v<T, int32_t>)
      return data["stat"].toInt();
    else if constexpr (std::is_same_v<T, float>)
      return data["stat"].toFloat();
    else
      return T{};
  }));
}

}  // namespace Tessly::PlayGame
