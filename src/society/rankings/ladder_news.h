// What the lobby asks the ladder's service at each visit.
#pragma once

#include <cstdint>
#include <functional>

#include "engine/routine.h"

// The best of the ladder and the player's own place, for the lobby's button and the next match. `told` runs
// once the place is known.
engine::Routine SendLadderRankList(std::function<void()> told);

// Every list of the ladder also tells where the player stands.
void keepOwnPlace(int32_t peopleCount, int32_t rank, int64_t score);
