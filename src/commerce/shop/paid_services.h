// What the shop's rows need of the platform's store and the passes bought there.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/kinds.h"
#include "data/records/rows_ads.h"
#include "data/records/user_advertising.h"
#include "engine/component.h"
#include "rules/day_passes.h"

struct IAP_INFO;

namespace shop {

// --- the store
bool isStoreReview();
void DoPurchaseMarket(const IAP_INFO& product);

struct StorePurchases {
  std::vector<USER_STORE_SUBSCRIPTION_INFO> userStoreSubscription;
};

// Tells the maker's tracker what a player does in a mall: a UIDefine::GAME_LOG_CATEGORY_TYPE. `enteredFrom`
// says from where it was opened.
void track(int64_t event, std::string_view product, int32_t enteredFrom, int32_t sawOdds = -1);

struct FreeCharges {
  ADVERTISING_INFO advertisingInfo;  // no table fills it: free Vey comes without an advert
};

// --- passes
bool isDayPass(ItemKind itemType);
bool isAnyPass(ItemKind itemType);  // also the one that spares adverts; the banner mall sells them
int64_t GetDayPassRemainTime(ItemKind itemType);
int64_t reminderTime(int32_t id);  // how many seconds before its end the shop offers to extend a pass
// The box from which the pass lets its owner choose cards; none for other products.
std::optional<int32_t> cardBoxOf(const IAP_INFO& product);
int64_t vipBonusOf(const IAP_INFO& product);  // what the player's VIP grade adds to it
inline bool CanBuyDayPass(ItemKind itemType, int32_t id) {
  return GetDayPassRemainTime(itemType) <= extensionTime(id);
}

}  // namespace shop
