/*
 * Finds the class that accumulated points reach by comparing them with the dollar price of each
 * class's tier, from the highest key down.
 */
#include "data/records/membership_records.h"

#include "data/records/rows_membership.h"
#include "data/records/rows_shop.h"

int32_t USER_MEMBERSHIP_INFO::NextClassType(const std::map<int32_t, MEMBERSHIP_INFO>& classes,
                                            const std::map<int32_t, PRICE_TIER>& priceTiers) const {
  for (auto entry = classes.rbegin(); entry != classes.rend(); ++entry) {
    const auto tier = priceTiers.find(entry->second.priceTier);
    if (tier == priceTiers.end()) continue;
    const auto price = data::real(tier->second.priceDollar);
    // A price of 4.99 rounds up to 5 points.
    if (price && accumulatePoint >= std::ceil(*price)) return entry->second.classType;
  }
  return 0;
}
