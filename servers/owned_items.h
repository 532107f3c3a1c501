#pragma once

#include "data/records/account_progress.h"
#include "data/records/mode_records.h"
#include "servers/player.h"

namespace servers {

// Only a lesson gives these dice, and their dust.
inline constexpr int32_t lessonDice = 500;

// `player.state<Keepsakes>()`: what is owned beside the Belongings, each list by rising serial number.
struct Keepsakes {
  std::vector<USER_HIDDEN_CARD> hiddenCards;
  std::vector<USER_TITLE> titles;
  std::vector<USER_ITEM_OTHER> others;
  std::vector<USER_ITEM_LANDMARK> landmarks;
  std::vector<USER_STORYMODE_INFO> stories;
};

// A piece of equipment as it comes to the player. Its term, if it has one, begins now.
USER_ITEM_GOODS newGoods(Player& player, int32_t id);

}  // namespace servers
