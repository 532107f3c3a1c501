// How long the buffs on a block last.
#pragma once

#include <vector>

#include "data/records/rows_map.h"

// A turn of the player who has caused them is over. A buff with a count below 0 lasts until somebody takes it
// away; one that comes to 0 is over.
inline void passTurnOf(int64_t playerId, std::vector<BUFF_INFO>& buffs) {
  for (BUFF_INFO& buff : buffs)
    if (buff.triggerPlayerId == playerId && buff.remainTurnCount > 0) --buff.remainTurnCount;
}
