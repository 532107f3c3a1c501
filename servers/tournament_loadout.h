#pragma once

#include "data/records/user_equip.h"
#include "servers/player.h"

namespace servers {

// What a player has prepared for the stages of each kind of tournament: `player.state<TournamentLoadouts>()`.
struct TournamentLoadouts {
  std::map<int32_t, USER_TOURNAMENT_EQUIP_INFO> cup;  // by the stage's number
  std::array<USER_TOURNAMENT_EQUIP_INFO, 3> league, finals;
};

bool isComplete(const USER_TOURNAMENT_EQUIP_INFO& loadout);  // all but the equipment, which may be missing
// The items that the loadout names, to play a match with.
USER_EQUIP_INFO equipmentOf(Player& player, const USER_TOURNAMENT_EQUIP_INFO& loadout);
// The loadout's character, or the one that is worn while the loadout isn't complete.
USER_ITEM_CHARACTER characterOf(Player& player, const USER_TOURNAMENT_EQUIP_INFO& loadout);

}  // namespace servers
