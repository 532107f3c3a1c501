// Equipment that turns into another.
#pragma once

#include "data/records/rows_goods.h"
#include "data/tables/data_manager.h"

// Whether it does so once it has worked so many times as its count says.
inline bool changesAfterUses(int32_t goodsId) {
  constexpr int32_t byUses = 1;
  const CHANGE_ITEM_GOODS_INFO* change = tables().TryGetChangeItemGoods(goodsId);
  return change && change->conditionType == byUses;
}
