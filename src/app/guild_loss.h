#pragma once

#include "core/game_state.h"
#include "engine/hook.h"

// The guild service no longer knows the player's guild, or the player as its member.
inline engine::Hook<void()> loseGuild;

// Since when it hasn't named the player as a member; 0 if it does. As long as it lasts, it is asked again.
struct MembershipDoubt {
  int64_t since = 0;
};
inline bool isMembershipInDoubt() { return gameState<MembershipDoubt>().since > 0; }
