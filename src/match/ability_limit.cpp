#include "match/ability_limit.h"

#include "data/records/rows_map.h"
#include "match/team_colors.h"

int32_t limitOf(const MAP_ABILITY_INFO& row) {
  return IsTeamMatch() ? row.conditionValue2 : row.conditionValue1;
}
