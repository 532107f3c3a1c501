// What the events give for ranked matches.
#pragma once

#include "servers/player.h"

namespace servers {

void countForEvents(Player& player, int32_t mapID, bool isWon);

}  // namespace servers
