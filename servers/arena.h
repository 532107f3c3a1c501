#pragma once

#include "data/records/mode_presets.h"
#include "servers/player.h"

namespace servers {

// `player.state<ArenaLoadout>()`
struct ArenaLoadout {
  USER_MATCHUP_ARENA_EQUIP_INFO info;
};

// The equipment that the player takes into the arena, own or lent. None if the player can't play there.
std::optional<USER_EQUIP_INFO> arenaEquipment(Player& player);

}  // namespace servers
