// Abilities of maps that begin in the last rounds of a match.
#pragma once

#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "match/core/ingame_main.h"
#include "match/core/theme_trait.h"

// Whether so few rounds are left as the map's ability of that condition says. Never on a map without it.
inline bool areLastRounds(const ingame_main& main, int32_t conditionType) {
  const MAP_ABILITY_INFO* row = tables().GetMapAbilityInfo(mapAbilityOf(main), conditionType);
  return row && main.RoundsLeft() <= row->conditionValue1;
}
