#include "rules/day_passes.h"

#include "core/time_manager.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"

const ITEM_DAYPASS_EXTEND* dayPassExtension(int32_t id) {
  return data::firstWhere(tables()._itemDayPassExtendList,
                          [&](const ITEM_DAYPASS_EXTEND& row) { return row.id == id; });
}

int64_t extensionTime(int32_t id) {
  const ITEM_DAYPASS_EXTEND* row = dayPassExtension(id);
  return row ? int64_t{TimeManager::DAY_SEC} * row->remainDayCount : 0;
}
