// Small rules that many screens ask for, most of them about play types.
#pragma once

#include <cstdint>

#include "app/scene_kind.h"
#include "data/records/kinds.h"

struct QuickMatch;

namespace util {

// A random number from `min` to `max`, both included. Tries ten times to avoid `restrictNum`, then gives
// `min`.
int32_t GetRandomNum(int32_t min, int32_t max, int32_t restrictNum = -1);

bool CanQuickMatch(PlayKind playType);
SceneKind GetQuickMatchScene(PlayKind playType);  // where the next quick match is set up
// From a match; to the lobby while that scene is locked for the player.
void leaveForQuickMatch(const QuickMatch& next);
int32_t GetPlayTypeGrade(PlayKind playType);  // 3 for a major guild match, 1 for a minor one, else 0
bool IsSingleTournament(PlayKind playType);   // of any tournament but the team tag one
bool IsOverLimitBetting(PlayKind playType);
bool IsEnablePetEmoticon(PlayKind playType);
bool IsTrial(PlayKind playType);  // against the computer
bool IsCharacterSkinMode(PlayKind playType);
bool IsCharacterSkinMode(PlayKind playType, int64_t playerId);
bool IsBettingBuffType(int32_t buffType);

}  // namespace util
