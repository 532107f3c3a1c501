// Materials of imprints are owned as items of two types.
#pragma once

#include "data/records/define.h"
#include "data/records/rows_imprint.h"

inline int32_t imprintItemType(const IMPRINT_MATERIAL_INFO& material) {
  using enum Define::ITEM_TYPE::Type;
  return material.type == ImprintType::Goods ? ITEM_TYPE_GOODS_IMPRINT : ITEM_TYPE_SKILLCARD_IMPRINT;
}
