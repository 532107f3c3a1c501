// What the shop's rows need of the adverts, the platform's store and the passes bought there.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/rows_ads.h"
#include "data/records/user_advertising.h"
#include "engine/component.h"

struct IAP_INFO;
struct ITEM_DAYPASS_EXTEND;

namespace shop {

// --- adverts; `type` is an ADVERTISING_TYPE
bool CanAds(int32_t type);
const USER_ADVERTISING_INFO* advertCounter(int32_t type);  // none of a kind never watched
bool canWatch(const ADS_INFO* advert);
const ADS_INFO* diamondAdvert(int32_t type);  // the open one; of those by level, the highest reached
// `paid` and `then` run only while `asker` lives. A failure is told to the player.
void watchAdvert(int32_t type, int32_t value, engine::Component& asker, std::function<void()> paid);
void reloadAdverts(engine::Component& asker, std::function<void()> then);
void tellAdvertFailed();
void tellAdvertReward();

// --- the store
bool isStoreReview();
void DoPurchaseMarket(const IAP_INFO& product);
void expectGrant(
    const IAP_INFO& product);  // before buying it: the shop tells of the bonus that comes with it

struct StorePurchases {
  const IAP_INFO* _curIapInfo = nullptr;  // bought in the shop, and not granted yet
  std::vector<USER_STORE_SUBSCRIPTION_INFO> userStoreSubscription;
};

struct FreeCharges {
  ADVERTISING_INFO advertisingInfo;  // no table fills it at present: a charge is simply taken
};

// --- passes
bool isDayPass(int32_t itemType);
int64_t GetDayPassRemainTime(int32_t itemType);
const ITEM_DAYPASS_EXTEND* dayPassExtension(int32_t id);
int64_t extensionTime(int32_t id);  // so long before its end a pass may be bought again
inline bool CanBuyDayPass(int32_t itemType, int32_t id) {
  return GetDayPassRemainTime(itemType) <= extensionTime(id);
}

}  // namespace shop
