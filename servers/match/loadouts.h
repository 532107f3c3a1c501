// What a player has in the next match: the equipment, which can be lent, and start items.
#pragma once

#include "data/records/research_records.h"
#include "data/records/start_item.h"
#include "data/records/user_equip.h"
#include "servers/guild_life.h"

namespace servers {

class Player;

struct Loadout {
  USER_EQUIP_INFO equip;
  USER_NOTE_INFO notes = {};  // what its owner has learned
  int32_t moneyBonus = 0;     // thousandths of the start money
  int32_t moreTakeOvers = 0;
  int32_t moreCityToll = 0, moreExperience = 0;  // in percent
  bool beginsWithDouble = false, beginsWithCity = false;
  bool isHardcore = false;
};

// Each slot has the id of a start item to buy, or the serial number of an owned one. False when the player's
// VIP grade does not offer it, or they can't pay.
bool orderStartItems(Player& player, const std::array<int32_t, 4>& bought,
                     const std::array<int64_t, 4>& owned, const GuildItems& ofGuild);

// To be called when no match comes of it.
void forgetOrder(Player& player);

// The player fights the next match with this in place of what they wear.
void lendFor(Player& player, const USER_EQUIP_INFO& equip, bool isHardcore = false);

// To be called when the match begins. Only then the start items are paid, so a search that is given up costs
// nothing.
Loadout takeLoadout(Player& player, int32_t mapID);

}  // namespace servers
