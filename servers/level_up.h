#pragma once

#include "servers/player.h"

namespace servers {

// Books experience. A new level brings its rewards and a gift for an advert, and the player is told, at the
// next login if they are away.
void gainExperience(Player& player, int64_t exp);

}  // namespace servers
