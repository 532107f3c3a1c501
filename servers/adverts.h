// What a watched advert brings beside the reward of its row. A feature that has nothing to give refuses it.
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

}  // namespace servers
