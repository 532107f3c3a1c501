// The offers that open by themselves, and what the store's payments for them bring.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/item_base.h"
#include "data/records/mall_records.h"
#include "servers/player.h"

namespace servers {

// `player.state<Offers>()`
struct Offers {
  explicit Offers(Player& player);
  USER_SMART_POPUPSTORE_INFO smart;
  std::vector<USER_POPUPSTORE_INFO> open;  // by rising id
  std::vector<int32_t> boughtUrgent;
};

// `servers.state<OfferPause>()`: whether the first upgrade brings an offer at once, and urgent ones run. Else
// one was just seen, and none do.
struct OfferPause {
  bool isOver = false;
};

// What a payment was for, by the payload that the client gave the store.
struct PaidOffer {
  int32_t smartPopupStoreID = 0, targetItemID = 0, urgentID = 0;
  std::vector<REWARD_ITEM_INFO> rewards = {};
  int32_t vipExp = 0, price = 0;
};
std::optional<PaidOffer> paidOffer(Player& player, std::string_view payload);
void countOffer(Player& player, const PaidOffer& offer);

}  // namespace servers
