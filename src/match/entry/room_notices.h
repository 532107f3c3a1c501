// What the game server says about a room before its match: who is invited, who sits there, why it ends.
#pragma once

#include <cstdint>

struct P_GC_SUGGEST_GUEST;

// Keeps the invitation to a room, which Send_CG_JOIN_HOST accepts.
void noteInvitation(const P_GC_SUGGEST_GUEST& offer);

// Leaves the room and, where the player has not asked for it, tells the Define::MatchingNoticeCause.
void leaveMatchRoom(int32_t cause);
