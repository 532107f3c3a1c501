// Whether an entry of a mall can be bought, in which order entries stand, and the shop's red dots.
#pragma once

#include "app/all_mall.h"
#include "data/records/rows_mall.h"
#include "rules/refusal.h"

namespace util {

// Whether the malls' catalogue has come. Until then an empty list says "Loading..." (ui/empty_mark.h), and so does the
// toast that would tell why nothing is on sale.
inline bool knowsMalls() { return allMall().isKnown; }
void tellNothingIsOnSale(const char* why);

// The tables list twelve prices and league limits, for the first to the twelfth purchase. Later purchases use
// the last.
size_t purchaseIndex(const MALL_INFO& mall);
inline int64_t priceOf(const MALL_INFO& mall, const ALL_MALL_INFO& row) {
  return row.sell_value[purchaseIndex(mall)];
}
int32_t neededLadderPoints(const MALL_INFO& mall, const ALL_MALL_INFO& row);  // 0 or less: none
bool lacksLadderPoints(const MALL_INFO& mall, const ALL_MALL_INFO& row);
bool isSoldOut(const MALL_INFO& mall);
Refusal whyNotOnSale(const MALL_INFO& mall);  // its time is over, or it is sold out
bool isEndless(int64_t endDate);              // no end, or one so far away that no remaining time is shown
bool IsUserTypeCheck(int32_t userType);       // whether what is meant for such players is meant for this one
bool IsOneOfUserTypes(std::string_view userTypes);  // the same for a list like "1;11"

const ALL_MALL_INFO* recommendedProduct(const MALL_INFO& entry);  // for entries of the shop and the pet shop
constexpr int32_t medalMall = 3;  // the part of the shop's recommended products that sells for medals
bool isOwnedDecoration(const ALL_MALL_INFO& row);
bool isOwnedDecoration(const MALL_INFO& recommended);

bool IsUserLevelLimitAllMall(const ALL_MALL_INFO& row);  // whether the player's level keeps it from them
// These two tell the player why not, unless it is the level: the malls don't list such products.
bool ProcessCanBuyAllMall(const MALL_INFO& mall, const ALL_MALL_INFO& row);
bool IsCheckInventoryAllMall(const MALL_INFO& mall, const ALL_MALL_INFO& row);
// Adverts that can still be watched come first, those that are used up last. An entry without `_adsInfo` is a
// plain product. In the `medalMall`, decorations that the player owns stand behind all other products.
void SortAllMall(std::vector<ADS_MALL_INFO>& list, int32_t mallIndex);

// Notes on the device what the shop recommends now. Nothing in the game reads it.
void UpdateRecommendShopMarkList();
// The time around the reward for league points, as the Vey mall's limits tell it. Nothing in the game asks for it.
bool IsRizoduvLimitTime();

// --- the mileage shop
int64_t GetOwnedPriceCountInMileageShop(const MILEAGE_MALL_INFO& row);
bool CanBuyInMileageShop(const MALL_INFO& mall, const MILEAGE_MALL_INFO& row);
bool CanBuyInMileageShopByComplete(const MALL_INFO& mall, const MILEAGE_MALL_INFO& row);  // a prize is left
std::vector<const MILEAGE_MALL_PROB_INFO*> prizesOf(const MILEAGE_MALL_INFO& row);
bool IsMileageShopNew();
bool isBoxNew(const MALL_INFO& mall, const MILEAGE_MALL_INFO& row);  // payable now, and not in points

}  // namespace util
