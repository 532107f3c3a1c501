// Whether the player can enter the match-up arena with the loadout that is saved for it.
#pragma once

struct USER_MATCHUP_ARENA_EQUIP_INFO;

// Empties the places whose items were sold since, have run out, or are lent no longer.
void dropLost(USER_MATCHUP_ARENA_EQUIP_INFO& loadout);

// True also without equipment, but not when some of it is lost.
bool isComplete(const USER_MATCHUP_ARENA_EQUIP_INFO& loadout);

namespace util {
bool CheckMatchUpArenaPreset();  // false: the arena runs for the player, who has no complete loadout for it
}
