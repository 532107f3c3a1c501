#include "commerce/packages/timed_offers.h"

#include "app/game_global.h"
#include "app/holdings.h"
#include "app/player_status.h"
#include "app/web_data_manager.h"
#include "commerce/billing/billing_requests.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_shop.h"
#include "data/records/stamp_types.h"
#include "data/tables/data_manager.h"
#include "data/tables/store_products.h"
#include "data/tables/ui_limit.h"

namespace {

using Offer = URGENCY_POPUP_STORE;

bool isBought(const Offer& offer) {
  return std::ranges::count(billingState()._lstPopupStoreBuy, offer.id) > 0;
}

const Offer* newestForNewcomers(std::span<const Offer> offers) {
  const Offer* newest = nullptr;
  for (const Offer& offer : offers)
    if (offer.newbieSpot > 0 && (!newest || offer.id > newest->id)) newest = &offer;
  return newest;
}

}  // namespace

std::vector<Offer> GetUrgencyPopupStoreList(bool removeBuy) {
  std::vector<Offer> running;
  for (const Offer& offer : billingState()._lstUrgencyPopupStore)
    if (offer.StartDate <= now() && now() <= offer.EndDate) running.push_back(offer);
  const Offer* newcomers = util::IsEnableBuyNewbiePopup() ? newestForNewcomers(running) : nullptr;
  std::erase_if(running, [own = newcomers ? newcomers->id : -1, removeBuy](const Offer& offer) {
    return offer.id == own || (removeBuy && isBought(offer));
  });
  std::ranges::sort(running, std::greater(), &Offer::id);
  const int32_t room = uiLimit(UIDefine::POPUP_STORE_COUNT);
  if (std::ssize(running) > room) running.resize(room);
  return running;
}

std::vector<Offer> GetUrgencyNewbiePopupStoreList() {
  if (!util::IsEnableBuyNewbiePopup()) return {};
  std::vector<Offer> begun = billingState()._lstUrgencyPopupStore;
  std::erase_if(begun, [](const Offer& offer) { return offer.StartDate > now(); });
  const Offer* newest = newestForNewcomers(begun);
  if (!newest || isBought(*newest)) return {};
  Offer own = *newest;
  own.EndDate = util::newbieOfferEnd();  // the listed end is that of a day
  return {own};
}

const SMART_POPUP_STORE* GetSmartPopupStore(int32_t id) {
  const auto& offers = billingState()._lstSmartPopupStore;
  const auto found = std::ranges::find_if(offers, [id](const SMART_POPUP_STORE& offer) {
    return id != -1 ? offer.id == id
                    : offer.StartDate > 0 && offer.StartDate <= now() && offer.EndDate > 0 &&
                          offer.EndDate >= now();
  });
  return found == offers.end() ? nullptr : &*found;
}

bool util::IsEnableBuyNewbiePopup() {
  const USER_STAMP_INFO& stamp = global().userStampInfo;
  const auto isTaken = [](const Offer& offer) { return offer.newbieSpot > 0 && isBought(offer); };
  return stamp.type == Define::USER_STAMP_TYPE::NEWBIE_1WEEK &&
         std::ranges::none_of(billingState()._lstUrgencyPopupStore, isTaken) && now() < newbieOfferEnd();
}

int64_t util::newbieOfferEnd() {
  return global().userStampInfo.limitTime - stampType::cardTime +
         tables().GetUiDefineValue(UIDefine::NEWBIE_POPUP_TIME);
}

bool isOnSale(const EVENT_CASH_SHOP_INFO& product) {
  constexpr int64_t always = -1;  // an end that is no date counts as long past
  if (product.startDate != always && product.startDate > now()) return false;
  if (product.endDate != always && product.endDate < now()) return false;
  if (product.productId_google == "-1" || !tables().iapPackageMap.find(product.productID)) return false;
  const int64_t bought = product.userInfo(WebDataManager::instance()._lstEventShopBuyInfo).buyCount;
  return product.buylimit < 1 || bought < product.buylimit;
}

// --- adverts for them

namespace {
const Saved<int32_t> notToday{"NOT_TODAY_SHOW_IAP_TARGET_AD"};
const Saved<int64_t> shownAt{"{}_DAY_SHOW_TARGET_AD_TIME"};  // by the store's id
}  // namespace

void setNotTodayShowIapTargetAd(int32_t day) { notToday.set(day); }
int32_t notTodayShowIapTargetAd() { return notToday; }

int64_t DAY_SHOW_IAP_AD_TIME(int32_t storeId) {
  return shownAt.of(storeId).exists() ? shownAt.of(storeId).get() : now();
}
void DAY_SHOW_IAP_AD_TIME(int32_t storeId, int64_t value) { shownAt.of(storeId).set(value); }

// --- purchases with tickets in a row

int32_t GetLastBuyTicketCharacterIndex() {
  const USER_BUY_TICKET_INFO& bought = holdings().userBuyTicketInfo;
  return bought.buylimittime_char >= now() ? bought.continueBuyCharCount : 0;
}

int32_t GetLastBuyTicketSkillCardIndex() {
  const USER_BUY_TICKET_INFO& bought = holdings().userBuyTicketInfo;
  return bought.buylimittime_skill >= now() ? bought.continueBuySkillCount : 0;
}

bool CheckCanVipLevelUp(int32_t gainExp) {
  const VIP_INFO* next =
      data::firstWhere(tables()._vipInfoList,
                       [next = util::vipGrade() + 1](const VIP_INFO& row) { return row.grade == next; });
  return next && global().privilegeInfo.vip_exp + gainExp >= next->limitVipExp;
}
