// The buff that a player is about to lay on a block, with another one to be had for the map's coins. It
// stands inside the ring while `SelectRegion` takes the block.
#pragma once

#include <vector>

#include "engine/routine.h"

class ingame_main;

// No message of the server leads here yet.
engine::Routine ShowPopup_SelectMap4thBuff(const ingame_main& main, int64_t playerID,
                                           std::vector<int32_t> buffIds, int32_t coinCost);
