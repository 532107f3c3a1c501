// Who may play the hardcore mode, and when.
#pragma once

#include "rules/refusal.h"

namespace util {
bool CanHardcore();  // the player is placed in the ladder and of its level
}

bool isLadderRoundRunning();  // of the regular ladder, and the player is in that
Refusal whyNotPlayHardcore();
