#pragma once

#include "data/records/mode_presets.h"
#include "servers/player.h"

namespace servers {

// `player.state<HardcoreMode>()`
struct HardcoreMode {
  explicit HardcoreMode(Player& player);  // each slot begins with an item that is open to everybody
  USER_HARDCORE_INFO info;
  USER_HARDCORE_EQUIP_INFO equip;
};

USER_EQUIP_INFO hardcoreEquipment(Player& player);  // what the mode lends; better slots hold better items
void bookHardcore(Player& player, bool isWon, int64_t ladderPoints);

}  // namespace servers
