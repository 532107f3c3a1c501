// What the waiting room's screens share: its kind by play type, and a guild mate to be shown as a friend is.
#pragma once

#include <span>

#include "data/records/kinds.h"
#include "data/records/web_user.h"

struct GuildUserInfo;

enum class RoomType { NONE, FREE_INDIVIDUAL, FREE_TEAM, FREE_DUO, RANK_TEAM, GUILD_TEAM };
RoomType roomTypeOf(PlayKind playType);
// That the map of a ranked match is drawn among `maps`. Empty where it is known.
std::string drawnMapText(PlayKind playType, std::span<const int32_t> maps);

UserInfo asUserInfo(const GuildUserInfo& member);  // of the player's own guild
