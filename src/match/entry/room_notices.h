// What the game server says about a room before its match: who is invited, who sits there, why it ends.
#pragma once

#include <cstdint>

struct P_GC_SUGGEST_GUEST;

// Keeps the invitation to a room, which Send_CG_JOIN_HOST accepts.
void noteInvitation(const P_GC_SUGGEST_GUEST& offer);

// Leaves the room and tells the player the Define::MatchingNoticeCause: not if they have asked to leave, nor
// while matches follow each other by themselves, nor where the guide for beginners answers in its place.
void leaveMatchRoom(int32_t cause);
