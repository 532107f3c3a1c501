// Small rules that many screens ask for, most of them about play types.
#pragma once

#include <cstdint>

struct QuickMatch;

namespace util {

// A random number from `min` to `max`, both included. Tries ten times to avoid `restrictNum`, then gives
// `min`.
int32_t GetRandomNum(int32_t min, int32_t max, int32_t restrictNum = -1);

bool CanQuickMatch(int32_t playType);
int32_t GetQuickMatchScene(int32_t playType);  // where the next quick match is set up
// From a match; to the lobby while that scene is locked for the player.
void leaveForQuickMatch(const QuickMatch& next);
int32_t GetPlayTypeGrade(int32_t playType);  // 3 for a major guild match, 1 for a minor one, else 0
bool IsSingleTournament(int32_t playType);   // of any tournament but the team tag one
bool IsOverLimitBetting(int32_t playType);
bool IsEnablePetEmoticon(int32_t playType);
bool IsTrial(int32_t playType);  // against the computer
bool IsCharacterSkinMode(int32_t playType);
bool IsCharacterSkinMode(int32_t playType, int64_t playerId);
bool IsBettingBuffType(int32_t buffType);

}  // namespace util
