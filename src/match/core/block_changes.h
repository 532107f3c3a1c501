// Changes of blocks that more than one message brings.
#pragma once

#include <cstdint>

#include "engine/routine.h"

class BoardBlock;
class ingame_main;

engine::Pending giveBlock(ingame_main& main, BoardBlock& block, int64_t owner, int32_t grade,
                          int32_t causeType);
// The player's cities grow when a piece passes the start.
void growCities(ingame_main& main, int64_t playerId, int32_t increaseGrade);
