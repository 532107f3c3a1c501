// The checks of rules/level_locks.h and their kin, which also tell the player why not.
#pragma once

#include "app/scene_kind.h"
#include "engine/object.h"
#include "rules/level_locks.h"

namespace util {

bool ProcessIsUserLevelLocked(SceneKind scene);          // silent in the match
void SetLevelLock(engine::Object& lock, int32_t level);  // writes the level into the lock's "label"
bool IsEnableCharTranscend(int32_t level, int32_t grade, bool showToast);
bool IsPossibleGuildName(std::string_view name);
bool refusesLongChat(std::string_view line);  // which the chats' servers would not take
bool IsRequestAdListFull();                   // the list of adverts is still being asked for
bool lacksGuildRecord();                      // which the headquarters need; asks for it

}  // namespace util
