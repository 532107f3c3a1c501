// What a player brings to their next match: start items, and in a test match things that they do not own.
#pragma once

#include "data/records/research_records.h"
#include "data/records/user_equip.h"

namespace servers {

class Player;

struct Loadout {
  USER_EQUIP_INFO equip;
  USER_NOTE_INFO notes = {};  // what its owner has learned
  int32_t moneyBonus = 0;     // thousandths of the start money
  int32_t moreTakeOvers = 0;
  bool beginsWithDouble = false, beginsWithCity = false;
  bool isHardcore = false;
};

// By slot: the id of an item to buy, or the serial number of an owned one. False when the player's grade does
// not offer it, or they cannot pay.
bool orderStartItems(Player& player, const std::array<int32_t, 4>& bought,
                     const std::array<int64_t, 4>& owned);

// Their next match is fought with this in place of what they wear.
void lendFor(Player& player, const USER_EQUIP_INFO& equip, bool isHardcore = false);

// As the match begins. Only now is the order paid, so a search that is given up costs nothing.
Loadout takeLoadout(Player& player, int32_t mapID);

}  // namespace servers
