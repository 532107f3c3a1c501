/*
 * Links the shop to the platform's store and works out how long passes still run. The list of
 * store subscriptions is filled at login and replaced by each refresh message. A purchase goes
 * from DoPurchaseMarket to the billing controller, while tellBonus waits for its outcome. The
 * times come from the player's privileges and, for the pass that spares adverts, from an advert
 * counter.
 */
#include "commerce/shop/paid_services.h"

#include "app/all_mall.h"
#include "app/game_global.h"
#include "app/player_status.h"
#include "commerce/billing/billing_controller.h"
#include "commerce/shared/mall_requests.h"
#include "core/time_manager.h"
#include "data/records/rows_item.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "items/owned/account_updates.h"
#include "items/wallet_checks.h"
#include "net/game/after_login.h"
#include "net/messages/login.h"
#include "net/messages/membership.h"
#include "platform/sdk/platform_requests.h"
#include "session/ads_manager.h"
#include "text/price_texts.h"
#include "text/string_manager.h"
#include "ui/popup_manager.h"

namespace shop {

namespace {

using enum Define::ITEM_TYPE::Type;

// Replaces the whole list, so a subscription that the message doesn't name is gone afterwards. The
// parameter is auto because two kinds of message carry the same field.
void keepSubscriptions(const auto& told) {
  gameState<StorePurchases>().userStoreSubscription.assign(told.userStoreSubscription.begin(),
                                                           told.userStoreSubscription.end());
}
const net::AfterLogin subscriptions{net::LoginStep::storeSubscriptions,
                                    [](const P_GC_LOGIN_USER_INFO& info) { keepSubscriptions(info); }};
const net::OnMessage subscribed{
    [](const P_GC_REFRESH_STORE_SUBSCRIPTION& reply) { keepSubscriptions(reply); }};

// In the shop, what comes with the product is told once it is there.
engine::Routine tellBonus(int32_t productID, billing::Purchase purchase) {
  using enum Define::PRODUCT_TYPE::Type;
  // Read before the wait, because the player may change the scene until the purchase is through.
  // The purchase itself is awaited in either case.
  const bool wasInShop = global().isIn(GameGlobal::SCENE::SCENE_SHOP);
  if (co_await purchase != billing::Outcome::granted || !wasInShop) co_return;
  NetworkProcess::ShowToastBuyProductWithReward(PRODUCT_TYPE_IAP_LIST, productID);
  allMall().AddOrUpdateUserBonusInfo(PRODUCT_TYPE_IAP_LIST, productID);
}

}  // namespace

void track(int64_t event, std::string_view product, int32_t enteredFrom, int32_t sawOdds) {
  web::SendPostTesslyTrackerGameLog(event, product, enteredFrom, sawOdds, "none");
}

bool isStoreReview() { return util::IsAppleReview() || util::IsOneStoreQA(); }

void DoPurchaseMarket(const IAP_INFO& product) {
  BillingItemInfo item{billing::skuOf(product), GetPriceTier_MyCardPoint(product.displayPrice),
                       StringManager::GetDisplayString(product.nameIndex, product.rewardItemInfo)};
  const REWARD_ITEM_INFO& reward = product.rewardItemInfo;
  // A subscription is marked with the id of its reward, but the pass that spares adverts with the
  // id of the product itself.
  if (reward.reward_ItemType == ITEM_TYPE_TOPAZ_SUBSCRIPTION)
    item.subscriptionMarketId = reward.reward_iteminfoID;
  if (reward.reward_ItemType == ITEM_TYPE_AD_FREE) item.adFree = product.productID;
  auto& store = TesslyBillingController::instance();
  // The wait runs on the billing controller and not on a screen, so it isn't tied to the shop
  // staying open.
  store.start(tellBonus(product.productID, store.BuyItem(std::move(item))));
}

bool isDayPass(ItemKind itemType) {
  return itemType == ITEM_TYPE_DAY_PASS || itemType == ITEM_TYPE_SKILLCARD_SUBSCRIPTION ||
         itemType == ITEM_TYPE_DAY_PASS_SKILLCARD_TERM;
}

bool isAnyPass(ItemKind itemType) { return isDayPass(itemType) || itemType == ITEM_TYPE_AD_FREE; }

int64_t GetDayPassRemainTime(ItemKind itemType) {
  const USER_PRIVILEGE_INFO& held = global().privilegeInfo;
  if (itemType == ITEM_TYPE_AD_FREE) {
    // This pass has no time in the privileges; its end is the reset time of an advert counter. No
    // counter means that no time is left.
    const USER_ADVERTISING_INFO* spared = AdsManager::counterOf(ADVERTISING_TYPE::AD_FREE);
    return spared ? std::max<int64_t>(0, spared->resetTime - now()) : 0;
  }
  if (!isDayPass(itemType)) return 0;
  // The check above lets three types through, so the last branch stands for
  // ITEM_TYPE_DAY_PASS_SKILLCARD_TERM. A type added to isDayPass needs its own branch here. An end
  // at 1500 gives 500 at time 1000, and 0 once it is past.
  const int64_t end = itemType == ITEM_TYPE_DAY_PASS                 ? held.daypass_limitTime
                      : itemType == ITEM_TYPE_SKILLCARD_SUBSCRIPTION ? held.subscribe_limitTime
                                                                     : held.skillcard_daypass_limitTime;
  return std::max<int64_t>(0, end - now());
}

std::optional<int32_t> cardBoxOf(const IAP_INFO& product) {
  const REWARD_ITEM_INFO& reward = product.rewardItemInfo;
  if (reward.reward_ItemType != ITEM_TYPE_DAY_PASS_SKILLCARD_TERM) return {};
  // The product's reward names a pass, and that pass has a reward of its own, which must be a
  // select box; its id is the result.
  const ITEM_DAYPASS* pass = tables()._itemDayPassMap.find(reward.reward_iteminfoID);
  if (!pass || pass->rewardItemInfo.reward_ItemType != ITEM_TYPE_SELECT_BOX) return {};
  return pass->rewardItemInfo.reward_iteminfoID;
}

int64_t vipBonusOf(const IAP_INFO& product) {
  // Grades start at 1 and the list at 0. Grade 0 is read as 1, and with five entries grade 7 is
  // read as 5. The list must have at least one entry, or the clamp has no valid range.
  const size_t grade = std::clamp<int32_t>(util::vipGrade(), 1, product.bonusVipItemInfo.size());
  return product.bonusVipItemInfo[grade - 1].reward_iteminfo_value;
}

// A pass without an extension rule uses one day.
int64_t reminderTime(int32_t id) { return dayPassExtension(id) ? extensionTime(id) : TimeManager::DAY_SEC; }

}  // namespace shop
