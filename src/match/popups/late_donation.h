// A theme's trait: in its last rounds the block that a player gives away is drawn by lot.
#pragma once

#include "match/core/last_rounds.h"

struct LateDonation {
  int32_t conditionType = -1;  // of the map's ability that says how many rounds are left by then
};

inline bool donatesAtRandom(const ingame_main& main) {
  return areLastRounds(main, themeTrait<LateDonation>(main).conditionType);
}
