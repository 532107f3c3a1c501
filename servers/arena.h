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

// What they bring to the arena, of their own or on loan. None: they can't play there.
std::optional<USER_EQUIP_INFO> arenaEquipment(Player& player);

// What a mode lends is at its best.
USER_ITEM_CHARACTER lent(const ITEM_CHARACTER& row);
USER_ITEM_GOODS lent(const ITEM_GOODS& row);

}  // namespace servers
