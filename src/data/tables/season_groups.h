// Tables whose rows belong to seasons, each of which lasts until the next one that has rows.
#pragma once

#include "core/time_manager.h"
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

// The rows of the season that began last; none while all lie ahead.
template <class Row>
std::vector<const Row*> begunLast(const TableList<Row>& rows) {
  std::optional<int64_t> begun;
  for (const Row& row : rows)
    if (row.startTime <= now()) begun = std::max<int64_t>(begun.value_or(row.startTime), row.startTime);
  if (!begun) return {};
  return allWhere(rows, [&](const Row& row) { return row.startTime == *begun; });
}

}  // namespace data
