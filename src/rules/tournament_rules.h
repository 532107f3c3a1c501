// What a tournament means for the rest of the game.
#pragma once

#include <cstdint>

namespace util {
bool IsTournamentApplicant();  // the player's next stage begins within ten minutes
int64_t GetFTLimitTime();      // when the final tournament goes on for the player; 0 when nothing is ahead
}  // namespace util
