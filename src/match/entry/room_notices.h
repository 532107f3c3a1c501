// What the game server says about a room before its match: who is invited, who sits there, why it ends.
#pragma once

#include <cstdint>

struct P_GC_SUGGEST_GUEST;

// Keeps the invitation to a room, which Send_CG_JOIN_HOST accepts.
void noteInvitation(const P_GC_SUGGEST_GUEST& offer);

// Leaves the room and tells the player the Define::MatchingNoticeCause, which ends a series of matches: not if they
// have asked to leave, nor where the series or the guide for beginners answers in its place.
void leaveMatchRoom(int32_t cause);
void tellWhyNoMatch(int32_t cause);  // to who is out of the room already
