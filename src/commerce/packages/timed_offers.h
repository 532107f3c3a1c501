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
