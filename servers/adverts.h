// What watched adverts bring. A feature can add something to the reward of the advert's row, or refuse it when
// there is nothing to give.
//
//   const OnAdvertWatched more{[](Player& player, AdvertClaim& claim) {
//     if (claim.request.advertisingType == ADVERTISING_TYPE::AD_MATCHING_CARD) ...
//   }};
#pragma once

#include "net/messages/adverts.h"
#include "servers/answer.h"

namespace servers {

struct AdvertClaim {
  const P_CG_USE_ADVERTISING& request;
  P_GC_USE_ADVERTISING& reply;
  bool isRefused = false;
};
using OnAdvertWatched = Moment<struct WatchingAdvert, Player&, AdvertClaim&>;
// An advert of that ADVERTISING_TYPE was watched, and the player has been told what it has brought.
using AfterAdvert = Moment<struct WatchedAdvert, Player&, int32_t>;

void countForAdvert(Player& player, int32_t advertisingType);  // for missions that pay more for an advert
void countWatchedAdvert(Player& player);                       // for missions that ask for adverts
int64_t& adFreeUntil(Player& player);                          // the end of the time without adverts

}  // namespace servers
