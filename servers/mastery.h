#pragma once

#include "data/records/mastery_records.h"
#include "servers/player.h"

namespace servers {

// The account's board of a mastery; it is begun when it is first asked for.
USER_MASTERY_INFO& boardOf(Player& player, int32_t masteryId);

// Adds to the equipment of a match the bonuses that its items have from their boards.
void addMasteries(Player& player, USER_EQUIP_INFO& equip);

}  // namespace servers
