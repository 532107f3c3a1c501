// What holds for a loadout of any tournament, whichever popup sets it up.
#pragma once

#include "items/loadouts/loadout_list.h"
#include "items/loadouts/loadout_panels.h"

namespace preset {

using Preset = USER_TOURNAMENT_EQUIP_INFO;

void dropLost(Preset& preset);   // what the player no longer has
void lockGoods(Preset& preset);  // marks the places that the player has not opened yet

// With `isLent` the cards are those that the tournament lends to everybody.
ShownLoadout shown(const Preset& preset, size_t teamPlaces = 0, bool isLent = false);
LoadoutOffer offer(LoadoutSlot slot, const std::vector<int64_t>& seqs);

// --- changes
Refusal whyNotFill(const Preset& preset, LoadoutSlot slot);
Refusal put(Preset& preset, LoadoutSlot slot, const LoadoutItem& item);  // why nothing was changed
bool swap(Preset& preset, LoadoutSlot target, LoadoutSlot origin);       // false: nothing was changed

}  // namespace preset
