// What the orders of UIDefine::SORT_STATE mean.
#pragma once

#include "data/tables/ui_define.h"

namespace collection {

constexpr bool isByAge(int32_t sortState) {
  using Order = UIDefine::SORT_STATE;
  return sortState == Order::NEW_ASCENDING || sortState == Order::NEW_DESCENDING;
}

// 1: the lowest value comes first; -1: the highest.
constexpr int32_t directionOf(int32_t sortState) {
  using Order = UIDefine::SORT_STATE;
  const bool goesUp = sortState == Order::NEW_ASCENDING || sortState == Order::GRADE_ASCENDING ||
                      sortState == Order::ABILITY_ASCENDING;
  return goesUp ? 1 : -1;
}

}  // namespace collection
