// Who may decide for the guild.
#pragma once

#include "app/guild_manager.h"

inline bool isGuildMaster() { return guild().GetOwnerGrade() == GuildManager::Grade::GUILD_USER_MASTER; }

// Whether the player is its master or one of its admins.
inline bool leadsGuild() { return guild().GetOwnerGrade() != GuildManager::Grade::GUILD_USER_USER; }
