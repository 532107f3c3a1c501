// The offers that the billing service lists for a time: urgent ones, one of which may be for newcomers, and
// those that follow what a player does.
#pragma once

#include "data/records/web_mall.h"

struct EVENT_CASH_SHOP_INFO;

// The running offers, the newest first, without the one that newcomers are offered apart. The list is cut to
// what fits into the lobby.
std::vector<URGENCY_POPUP_STORE> GetUrgencyPopupStoreList(bool removeBuy);
std::vector<URGENCY_POPUP_STORE> GetUrgencyNewbiePopupStoreList();  // that one, or none
const SMART_POPUP_STORE* GetSmartPopupStore(int32_t id);            // -1: the first that runs

namespace util {
bool IsEnableBuyNewbiePopup();
int64_t newbieOfferEnd();  // counted from the beginning of the first stamp card, which lasts a week
}  // namespace util

// Whether the event's shop has it now, and the player may still buy one.
bool isOnSale(const EVENT_CASH_SHOP_INFO& product);

// --- adverts for them
void setNotTodayShowIapTargetAd(int32_t day);  // the day on which the player wants to see no more
int32_t notTodayShowIapTargetAd();
int64_t DAY_SHOW_IAP_AD_TIME(int32_t storeId);  // when it was last shown; now if it never was
void DAY_SHOW_IAP_AD_TIME(int32_t storeId, int64_t value);

// --- purchases with tickets in a row, while they still count
int32_t GetLastBuyTicketCharacterIndex();
int32_t GetLastBuyTicketSkillCardIndex();

bool CheckCanVipLevelUp(int32_t gainExp);  // whether so many points reach the next VIP grade
