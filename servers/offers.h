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

// `servers.state<OfferPause>()`: until it is over, no offer opens by itself. So in a test none is in the way.
struct OfferPause {
  bool isOver = false;
};

// An offer that was paid for.
struct PaidOffer {
  int32_t smartPopupStoreID = 0, targetItemID = 0, urgentID = 0;
  std::vector<REWARD_ITEM_INFO> rewards = {};
  int32_t vipExp = 0, price = 0;
};
// By the payload that the client gave the store. None if the payment was for something else.
std::optional<PaidOffer> paidOffer(Player& player, std::string_view payload);
void countOffer(Player& player, const PaidOffer& offer);

}  // namespace servers
