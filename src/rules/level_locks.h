// What the player may not do yet, for their level or their deck. ui/lock_checks.h also tells them.
#pragma once

#include "app/scene_kind.h"
#include "rules/refusal.h"

Refusal whySceneIsLocked(SceneKind scene);
SceneKind sceneOrLobby(SceneKind scene);                // the lobby while the scene is locked
Refusal whyNotTranscend(int32_t level, int32_t grade);  // of a character

// From which level a Define::CONTENT_LEVEL_LIMIT is open; 0 where the table names none.
int32_t contentLevel(int32_t content);
bool isBelowContentLevel(int32_t content);
Refusal whyLevelIsTooLow(int32_t content);

namespace util {

inline bool IsUserLevelLocked(SceneKind scene) { return static_cast<bool>(whySceneIsLocked(scene)); }
bool IsValidEquipSkillCard();  // the deck is full, or need not be yet
bool IsRookie();

bool mayJoinWar();   // by level and ladder
bool IsEnableWar();  // the war is on, and the player still takes part in it

// Rank 1 is the highest; below 1 is none.
constexpr bool IsHigherRankThan(int64_t me, int64_t target) { return me >= 1 && (target < 1 || me < target); }

}  // namespace util
