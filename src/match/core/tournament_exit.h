// The ways out of a match that belongs to a tournament.
#pragma once

#include "net/game/wire.h"

// Out of the match by the answer to a request for a group's table, which leads to that tournament's screens.
// To the lobby when the request was not sent, is refused, or its tournament is called off meanwhile.
void leaveMatchBy(const net::Sent& tableRequest);
bool isMatchLeft();        // in that way; any other table that comes meanwhile leads nowhere
void leaveWatchedMatch();  // to its bracket, if it has one
