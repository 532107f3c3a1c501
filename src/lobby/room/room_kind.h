// What the waiting room's screens share: its kind by play type, a guild mate to be shown as a friend is, and the
// invitation that leads a guest into one.
#pragma once

#include <optional>

#include "data/records/kinds.h"
#include "data/records/web_user.h"
#include "net/messages/matching.h"

struct GuildUserInfo;

enum class RoomType { NONE, FREE_INDIVIDUAL, FREE_TEAM, FREE_DUO, RANK_TEAM, GUILD_TEAM };
RoomType roomTypeOf(PlayKind playType);

UserInfo asUserInfo(const GuildUserInfo& member);  // of the player's own guild

// The invitation that the player has accepted, as `gameState<AcceptedInvitation>()`. Others may come before
// the room is entered, and don't replace it.
struct AcceptedInvitation {
  std::optional<P_GC_SUGGEST_GUEST> offer;
};
// Whether the host has gone on to another match than the one that the player has read of.
bool isReplacedBy(const P_GC_SUGGEST_GUEST& offer, const P_GC_SUGGEST_GUEST& next);
