// Which items are money.
#pragma once

#include <algorithm>

#include "data/records/define.h"

// What the wallet holds and texts write as an amount, not in pieces. `itemType` is a Define::ITEM_TYPE. Gift
// points are counted in pieces, and so don't belong to it.
constexpr bool isMoney(int32_t itemType) {
  using enum Define::ITEM_TYPE::Type;
  constexpr int32_t monies[] = {ITEM_TYPE_CASH,  ITEM_TYPE_CASH_P,        ITEM_TYPE_GOLD,
                                ITEM_TYPE_VEY,   ITEM_TYPE_MILEAGE_POINT, ITEM_TYPE_MYSTIC_POWDER,
                                ITEM_TYPE_TOPAZ, ITEM_TYPE_EVENT_CASH};
  return std::ranges::count(monies, itemType) > 0;
}
