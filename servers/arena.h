#pragma once

#include "data/records/mode_presets.h"
#include "servers/player.h"

namespace servers {

// `player.state<ArenaLoadout>()`
struct ArenaLoadout {
  USER_MATCHUP_ARENA_EQUIP_INFO info;
};

USER_EQUIP_INFO arenaEquipment(Player& player);  // what they bring to the arena, of their own or on loan

}  // namespace servers
