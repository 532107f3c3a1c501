// Whether the player can enter the match-up arena with the loadout that is saved for it.
#pragma once

struct USER_MATCHUP_ARENA_EQUIP_INFO;

// True also without equipment. An item that has been sold since counts as missing.
bool isComplete(const USER_MATCHUP_ARENA_EQUIP_INFO& loadout);

namespace util {
bool CheckMatchUpArenaPreset();  // false: the arena runs for the player, who has no complete loadout for it
}
