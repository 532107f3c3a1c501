#pragma once

#include "data/records/mode_presets.h"
#include "servers/player.h"

namespace servers {

// `player.state<HardcoreMode>()`
struct HardcoreMode {
  explicit HardcoreMode(Player& player);  // each slot begins with an item that is open to everybody
  USER_HARDCORE_INFO info;
  USER_HARDCORE_EQUIP_INFO equip;
  USER_HARDCORE_INFO lastSeason;  // until its reward is taken
};
// As it is now: a season lasts as long as the ladder's. The next one takes another ticket, and points begin anew.
HardcoreMode& hardcoreOf(Player& player);

// By the best points of the season. Of the ten others who are listed, the last one has that many, and each one
// before has as many more.
constexpr int64_t hardcorePointsPerRank = 150, hardcoreOthers = 10;

USER_EQUIP_INFO hardcoreEquipment(Player& player);  // what the mode lends; better slots hold better items
void bookHardcore(Player& player, bool isWon, int64_t ladderPoints);

}  // namespace servers
