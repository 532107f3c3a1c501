#pragma once

#include "data/records/match_extras.h"

namespace servers {

class Player;

// What the running boosts add to the player's items.
USER_BOOST_DATA boostsOf(Player& player);

}  // namespace servers
