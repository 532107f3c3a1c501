// A whole match on the game server without anything to see, in which this device's player decides by chance.
#pragma once

#include <cstdint>
#include <string>

#include "data/records/first_map.h"
#include "data/records/kinds.h"
#include "engine/routine.h"

// For a player who is logged in. `playType` is a Define::PLAY_TYPE for which the server seeks opponents. Gives
// one line: the winner, how often the dice were thrown, and everybody's money. Throws std::runtime_error when
// the match does not begin or is broken off.
engine::Task<std::string> playUnseenMatch(PlayKind playType, uint64_t seed, int32_t mapID = firstMap);
