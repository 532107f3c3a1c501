#include "data/records/rows_powder_mall.h"

#include "data/records/row_registry.h"

TABLE_ROWS(POWDER_MALL_SLOT_INFO, POWDER_MALL_REFRESH_INFO, POWDER_MALL_ITEM_INFO)
