// Looking for a guild by what the player has typed.
#pragma once

#include <string>

#include "engine/routine.h"

// Asks for the guild of that name, or for that of the master of that name, and tells the player if there is
// none. What was found is in GuildManager::_searchResultGuildInfo. False if nothing was typed, and nothing asked.
engine::Task<bool> searchGuild(std::string typed, bool isGuildName);
