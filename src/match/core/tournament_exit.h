// The ways out of a match that belongs to a tournament.
#pragma once

#include "data/records/kinds.h"
#include "net/game/wire.h"

// Leaves the match when the requested table of a group comes, which opens that tournament's screens. Leads to
// the lobby when the request was not sent, is refused, or the tournament is called off meanwhile.
void leaveMatchBy(const net::Sent& tableRequest);
bool isMatchLeft();  // whether leaveMatchBy() was called: only then a table leads out of the match
void leaveToBracket(PlayKind playType);  // of the league or of the cup, as it was looked at last
void leaveWatchedMatch();                // to its bracket, if it has one

namespace NetworkProcess {

// The player wants to leave the watched match, which happens once its relay answers.
void Send_CO_LEAVE_ROOM();

}  // namespace NetworkProcess
