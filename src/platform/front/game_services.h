// The store's achievements and its one leaderboard.
#pragma once

#include <cstdint>
#include <string>

namespace GPGSController {

void Login();
bool IsLogin();

// --- nothing for a player who is not signed in there
void Achievement_Unlock(const std::string& key);
void ShowAchievement();
void Leaderboard_SetScore(int64_t score);
void ShowLeaderBoard();

void LaunchVideoRecordUI();  // tells that this device can't

}  // namespace GPGSController
