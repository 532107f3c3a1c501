#pragma once

#include "data/records/mode_presets.h"
#include "servers/player.h"

namespace servers {

// `player.state<HardcoreMode>()`
struct HardcoreMode {
  explicit HardcoreMode(Player& player);  // every slot holds something that is open to everybody
  USER_HARDCORE_INFO info;
  USER_HARDCORE_EQUIP_INFO equip;
};

USER_EQUIP_INFO hardcoreEquipment(Player& player);  // what is lent to them, by the levels of their slots
void bookHardcore(Player& player, bool isWon, int64_t ladderPoints);

}  // namespace servers
