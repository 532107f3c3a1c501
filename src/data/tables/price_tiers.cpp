/*
 * Turns a store price tier into whole dollars, rounding up, so that 4.99 comes to 5.
 */
#include "data/tables/price_tiers.h"

#include <cmath>

#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"

std::optional<int32_t> wholeDollarsOf(int32_t priceTier) {
  const PRICE_TIER* tier = tables()._priceTierMap.find(priceTier);
  // An unknown tier and an unreadable price both give none.
  const auto price = tier ? data::real(tier->priceDollar) : std::nullopt;
  return price ? std::optional(static_cast<int32_t>(std::ceil(*price))) : std::nullopt;
}
