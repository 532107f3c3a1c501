// What the lobby asks of the ladder at each visit.
#pragma once

#include <functional>

#include "engine/routine.h"

// The best of the ladder and the player's own place, for the lobby's button and the next match. `told` runs
// once the place is known.
engine::Routine SendLadderRankList(std::function<void()> told);
