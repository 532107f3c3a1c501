#pragma once

#include "tournament/shared/item_ban.h"

// Offers who still plays, but lacks a loadout for the coming games, to set it up. True when it does. It does so
// once in each visit of the lobby, and where the player is when the time for these loadouts begins.
bool remindOfLoadouts(TournamentItemBan::EContent content);
