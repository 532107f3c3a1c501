#pragma once

#include "data/records/mode_presets.h"
#include "servers/player.h"

namespace servers {

// `player.state<ArenaLoadout>()`
struct ArenaLoadout {
  USER_MATCHUP_ARENA_EQUIP_INFO info;
};

// What they bring to the arena, of their own or on loan. None: they can't play there.
std::optional<USER_EQUIP_INFO> arenaEquipment(Player& player);

}  // namespace servers
