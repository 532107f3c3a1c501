#pragma once

#include "data/records/mode_presets.h"
#include "servers/player.h"

struct ITEM_CHARACTER;
struct ITEM_GOODS;

namespace servers {

// `player.state<ArenaLoadout>()`
struct ArenaLoadout {
  USER_MATCHUP_ARENA_EQUIP_INFO info;
};

// The equipment that the player takes into the arena, own or lent. None if the player can't play there.
std::optional<USER_EQUIP_INFO> arenaEquipment(Player& player);

// An item that a mode lends, at its highest grade and level.
USER_ITEM_CHARACTER lent(const ITEM_CHARACTER& row);
USER_ITEM_GOODS lent(const ITEM_GOODS& row);

}  // namespace servers
