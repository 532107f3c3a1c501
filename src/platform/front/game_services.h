// The store's achievements and its one leaderboard. Nothing happens for a player who is not signed in there.
#pragma once

#include <cstdint>
#include <string>

namespace GPGSController {

void Login();
bool IsLogin();

void Achievement_Unlock(const std::string& key);
void ShowAchievement();
void Leaderboard_SetScore(int64_t score);
void ShowLeaderBoard();
void LaunchVideoRecordUI();

}  // namespace GPGSController
