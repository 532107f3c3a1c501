#pragma once

#include "servers/player.h"

namespace servers {

// Books experience. A new level brings its rewards, and the same again for an advert. A player who is away is
// told of it at the next login.
void gainExperience(Player& player, int64_t exp);

}  // namespace servers
