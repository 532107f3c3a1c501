/*
 * Compares the galaxy set for the room with the one asked for, and requires a table row as well.
 */
#include "match/core/galaxy_rule.h"

#include "app/game_global.h"
#include "data/records/rows_theme_ability.h"
#include "data/tables/data_manager.h"

bool IsGalaxy(EGalaxy galaxy) {
  const int32_t id = global().RoomInfo.galaxyData.galaxyID;
  const auto& rows = tables().GalaxyInfos;
  return id == static_cast<int32_t>(galaxy) && std::ranges::find(rows, id, &GALAXY_INFO::id) != rows.end();
}
