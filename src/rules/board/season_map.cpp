#include "rules/board/season_map.h"

#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"

namespace util {

int32_t GetSeasonMapId() {
  const auto& maps = tables()._listMapProbInfo;
  return maps.empty() ? -1 : maps[std::ssize(maps) - 1].index;
}

bool IsSeasonMap(int32_t mapId) { return !tables()._listMapProbInfo.empty() && GetSeasonMapId() == mapId; }

}  // namespace util
