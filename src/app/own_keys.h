// The player's number and that of the player's guild, as requests to the web services name them.
#pragma once

#include "app/game_global.h"

inline int64_t ownKey() { return global().account_Seq; }
inline int64_t ownGuild() { return global().OwnerInfo.guildSeq; }  // below 1 without a guild
