// The rounds of a match are counted down from the map's number of them.
#pragma once

#include "data/records/rows_map.h"
#include "match/core/ingame_main.h"

// Whether a turn with so many rounds left, the present one included, belongs to the first round.
inline bool isOfFirstRound(const ingame_main& main, int32_t roundsLeft) {
  return roundsLeft == main.MapLogicInfo().battleTotalCycle;
}
