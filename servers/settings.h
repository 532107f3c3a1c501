#pragma once

#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"

namespace servers {

// A value of the table "globaldata": `setting(GLOBAL_DATA::MAX_FRIEND_COUNT)`.
inline int64_t setting(int32_t which) { return tables()._globalDataList[which].value; }

}  // namespace servers
