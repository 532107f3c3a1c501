// A theme's trait: in its last rounds the block that a player gives away is drawn by lot.
#pragma once

#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "match/core/ingame_main.h"
#include "match/core/theme_trait.h"

struct LateDonation {
  int32_t conditionType = -1;  // of the map's ability that says how many rounds are left by then
};

inline bool donatesAtRandom(const ingame_main& main) {
  const MAP_ABILITY_INFO* row =
      tables().GetMapAbilityInfo(mapAbilityOf(main), themeTrait<LateDonation>(main).conditionType);
  return row && main._remainedCycle <= row->conditionValue1;
}
