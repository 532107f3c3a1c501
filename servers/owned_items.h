#pragma once

#include "data/records/account_progress.h"
#include "data/records/mode_records.h"
#include "servers/player.h"

struct ITEM_CHARACTER;
struct ITEM_GOODS;

namespace servers {

// `player.state<Keepsakes>()`: what is owned beside the Belongings, each list by rising serial number.
struct Keepsakes {
  std::vector<USER_HIDDEN_CARD> hiddenCards;
  std::vector<USER_TITLE> titles;
  std::vector<USER_ITEM_OTHER> others;
  std::vector<USER_ITEM_LANDMARK> landmarks;
  std::vector<USER_STORYMODE_INFO> stories;
};

// Whether players can own the item and play with it: no stone, kit or other material.
bool isPlayable(const ITEM_CHARACTER& row);
bool isWearable(const ITEM_GOODS& row);

// A piece of equipment as it comes to the player. If it lasts for some days only, they begin now.
USER_ITEM_GOODS newGoods(Player& player, int32_t id);

// The experience at the last level.
int64_t highestExp(int32_t characterId, int32_t grade);
int64_t highestExp(const ITEM_GOODS& row);
int64_t levelOf(const USER_ITEM_GOODS& goods);  // from 1; 0 for a piece that the tables don't know

}  // namespace servers
