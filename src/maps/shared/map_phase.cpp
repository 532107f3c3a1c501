/*
 * Reads ability rows: arguments come from the first script, empty if absent, and the grade limit
 * depends on whether teams play.
 */
#include "maps/shared/map_phase.h"

#include "data/records/rows_map.h"
#include "match/team_colors.h"

std::string argumentOf(const MAP_ABILITY_INFO& row, size_t index) {
  return row.scriptList.empty() || index >= row.scriptList[0].args.size() ? ""
                                                                          : row.scriptList[0].args[index];
}

int32_t limitOf(const MAP_ABILITY_INFO& row) {
  return IsTeamMatch() ? row.conditionValue2 : row.conditionValue1;
}
