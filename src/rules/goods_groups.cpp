#include "rules/goods_groups.h"

#include "data/tables/data_manager.h"

std::vector<int32_t> typesExcludedBy(int32_t goodsType) {
  std::vector<int32_t> types = tables().GetGoodsEquipGroup(goodsType);
  types.push_back(goodsType);
  return types;
}
