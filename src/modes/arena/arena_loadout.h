// The loadout for the match-up arena. The arena lends its own items to everybody, as loadout_item.h tells; of
// the player's items it takes those that match one of them.
#pragma once

#include "data/records/kinds.h"
#include "data/records/mode_presets.h"
#include "items/loadouts/loadout_list.h"
#include "items/loadouts/loadout_panels.h"
#include "net/game/wire.h"

namespace arena {

using Loadout = USER_MATCHUP_ARENA_EQUIP_INFO;

std::vector<LoadoutItem> lentItems(ItemKind itemType);  // in the order of the table
std::vector<LoadoutItem> ownItems(ItemKind itemType);

Loadout bestLoadout();  // of lent and own items
ShownLoadout shown(const Loadout& loadout);
bool hasLooseGoods(const Loadout& loadout);  // equipment in a second place whose main place is empty

LoadoutOffer offer(const Loadout& loadout, LoadoutSlot slot);
Refusal put(Loadout& loadout, LoadoutSlot slot, const LoadoutItem& item);

}  // namespace arena

namespace NetworkProcess {
net::Sent Send_CG_MATCHUP_ARENA_EQUIP(const USER_MATCHUP_ARENA_EQUIP_INFO& loadout);
net::Sent Send_CG_MATCHUP_ARENA_GIVEUP();
}  // namespace NetworkProcess
