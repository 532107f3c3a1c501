#pragma once

#include "servers/player.h"

struct P_CG_BUY_RECOMMEND_MALL;

namespace servers {

// The pet shop and the shop's recommended products are bought with the same request. False for a product that
// is not the pet shop's.
bool buyForPets(Player& player, const P_CG_BUY_RECOMMEND_MALL& request);

}  // namespace servers
