// What kind of waiting room a play type has, and the invitation that leads a guest into one.
#pragma once

#include <optional>

#include "data/records/web_user.h"
#include "net/messages/matching.h"

struct GuildUserInfo;

enum class RoomType { NONE, FREE_INDIVIDUAL, FREE_TEAM, FREE_DUO, RANK_TEAM, GUILD_TEAM };
RoomType roomTypeOf(int32_t playType);

UserInfo asUserInfo(const GuildUserInfo& member);  // of the player's guild, to be shown as a friend is

// The invitation that the player has accepted, as `gameState<AcceptedInvitation>()`. Others may come before
// the room is entered, and don't replace it.
struct AcceptedInvitation {
  std::optional<P_GC_SUGGEST_GUEST> offer;
};
