// A whole match on the game server without anything to see, in which this device's player decides by chance.
#pragma once

#include <cstdint>
#include <string>

#include "data/records/first_map.h"
#include "engine/routine.h"

// For a player who is logged in, and a kind of match that a room or the search leads into. Gives one line:
// the winner, the turns and everybody's money. Throws std::runtime_error when it does not begin or is broken
// off.
engine::Task<std::string> playUnseenMatch(int32_t playType, uint64_t seed, int32_t mapID = firstMap);
