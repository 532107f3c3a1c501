// The malls' catalogue, and what the answers about purchases have in common. Every row of a mall's table is
// on sale without a limit or an end, unless a feature says otherwise:
//
//   const OnListing terms{[](Servers& servers, MALL_INFO& entry) { if (isMine(entry)) entry.buyLimit = 3; }};
//
//   const MALL_INFO* entry = onSale(player, MALL_TYPE_TOPAZ, request.mallSeq, request.productID);
//   if (!entry || isSoldOut(player, *entry) || !pay(...)) return player.refuse(ERROR_BUY_TOPAZ_MALL);
//   reply.userMallInfo = countPurchase(player, *entry);
#pragma once

#include "data/records/mall_records.h"
#include "data/records/web_mall.h"
#include "servers/answer.h"
#include "servers/mailbox.h"

namespace servers {

using OnListing = Moment<struct Listing, Servers&, MALL_INFO&>;

// `servers.state<Catalogue>()`; a test changes it before the login, or sends GC_REFRESH_WEB_DATA.
struct Catalogue {
  explicit Catalogue(Servers& servers);
  MALL_INFO& entry(int32_t mallType, int32_t mallIndex, int32_t productID);  // throws when there is none

  std::vector<MALL_INFO> entries;
  std::vector<PRODUCT_BONUS_INFO> bonuses;
  // The next player to ask after that finds all offers anew, or a mall would stay empty.
  int64_t firstEnd = std::numeric_limits<int64_t>::max();
};

// The entry, if the mall sells that product now.
const MALL_INFO* onSale(Player& player, int32_t mallType, int64_t mallSeq, int32_t productID);
USER_MALL_INFO& purchasesOf(Player& player, const MALL_INFO& entry);  // begins the record if there is none
int32_t timesBought(Player& player, const MALL_INFO& entry);
bool isSoldOut(Player& player, const MALL_INFO& entry);
size_t priceStep(Player& player, const MALL_INFO& entry);  // a product's price may change with each purchase
inline USER_MALL_INFO& countPurchase(Player& player, const MALL_INFO& entry) {
  USER_MALL_INFO& purchases = purchasesOf(player, entry);
  ++purchases.buyCount;
  return purchases;
}

bool runs(const Player& player, const PRODUCT_BONUS_INFO& bonus);  // by its two times

// For a purchase: mails the product's bonus if it has one that the player can still get.
void mailBonus(Player& player, int32_t productType, int32_t productID);

}  // namespace servers
