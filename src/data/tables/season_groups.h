// Tables whose rows are grouped by season, and which leave out seasons that are like the one before.
#pragma once

#include "data/tables/table.h"

namespace data {

// The latest season up to this one that has rows; -1: none.
template <class Row>
int32_t latestSeason(const TableGroups<Row>& seasons, int32_t season) {
  int32_t latest = -1;
  for (const auto& group : seasons.groups())
    if (group.key <= season) latest = std::max<int32_t>(latest, group.key);
  return latest;
}

}  // namespace data
