// When a match stands still: for players that wait for it, for scripts and for tests.
#pragma once

#include "match/core/ingame_main.h"

// All messages were played, and no change of owner or bankruptcy is still being shown.
inline bool isCalm(const ingame_main& main) { return main.isIdle() && main._curDirectionPlayCount == 0; }
