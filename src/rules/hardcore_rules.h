// Who may play the hardcore mode, and when.
#pragma once

#include "rules/refusal.h"

namespace util {
bool CanHardcore();             // the player is placed in the ladder and has the level
int32_t CanPlayHardcoreTime();  // 0: now; else Define::HARDCORE_SCHEDULE_END or NOT_HARDCORE_PLAY_TIME
}  // namespace util

bool isLadderRoundRunning();  // false for players who are not in the regular ladder
Refusal whyHardcoreIsLocked();
Refusal whyNotPlayHardcore();  // whatever the hour is: that is for CanPlayHardcoreTime
