// What the waiting room's screens share: its kind by play type, and a guild mate to be shown as a friend is.
#pragma once

#include "data/records/kinds.h"
#include "data/records/web_user.h"

struct GuildUserInfo;

enum class RoomType { NONE, FREE_INDIVIDUAL, FREE_TEAM, FREE_DUO, RANK_TEAM, GUILD_TEAM };
RoomType roomTypeOf(PlayKind playType);

UserInfo asUserInfo(const GuildUserInfo& member);  // of the player's own guild
