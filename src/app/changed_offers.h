// Tells whether a notice of new web data concerns the malls. What is open there may have another price by now.
#pragma once

#include "data/records/define.h"

inline bool changesOffers(int32_t webRefreshType) {
  using Kind = Define::WEB_REFRESH_TYPE;
  return webRefreshType == Kind::PRODUCT_BONUS || webRefreshType == Kind::ALL_MALL_INFO;
}
