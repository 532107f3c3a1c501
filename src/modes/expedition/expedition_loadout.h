// The loadout for expeditions: what may stand in each place, and what another player has sent.
#pragma once

#include "data/records/expedition_records.h"
#include "items/loadouts/loadout_list.h"
#include "items/loadouts/loadout_panels.h"
#include "modes/expedition/rival_loadout.h"

namespace expeditions {

using Loadout = USER_EXPEDITION_EQUIP_INFO;

Loadout toEdit(const Loadout& saved);  // the places that no expedition opens are marked as locked
Loadout best();                        // filled with the strongest items; a type stands in it only once
bool isComplete(const Loadout& loadout);

ShownLoadout shown(const Loadout& loadout);
ShownLoadout shown(const rep_expedition_item_info& rival);

Refusal whyNotFill(LoadoutSlot slot);
LoadoutOffer offer(const Loadout& loadout, LoadoutSlot slot);
Refusal put(Loadout& loadout, LoadoutSlot slot, const LoadoutItem& item);

}  // namespace expeditions
