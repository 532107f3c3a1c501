#pragma once

#include "servers/player.h"

struct P_CG_BUY_RECOMMEND_MALL;

namespace servers {

// The pet shop sells by the same request as the shop's list. False for what is none of its products.
bool buyForPets(Player& player, const P_CG_BUY_RECOMMEND_MALL& request);

}  // namespace servers
