// What only the league tournament's own screens ask and need to know.
#pragma once

#include "net/game/wire.h"

namespace NetworkProcess {
net::Sent Send_CG_LEAGUE_TOURNAMENT_APPLY();
net::Sent Send_CG_LEAGUE_TOURNAMENT_WINNER(int32_t rankLadderGrade);
net::Sent Send_CG_LEAGUE_TOURNAMENT_GET_CHARACTER_INFO(int32_t groupNumber);  // of that bracket's finalists
// Of the player's group in the bracket that is shown. A player who is out sees the first one from then on.
net::Sent Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP();
}  // namespace NetworkProcess

bool isTableRefused(int32_t errorCode);  // whether the server refused to tell a group's players
bool isTopRank(int64_t rank);            // one of those whose fees and rewards go by the rank itself

// --- brackets, by their numbers. Several stand side by side: 0 is that of the best players.
int32_t ownBracket();       // -1 for who hasn't applied
int32_t shownBracket();     // also 0 before there is a table
bool showsOthersBracket();  // the player isn't in the one that is shown

// Back to the screen before a bracket. The lobby's button goes by the player's entry, so this is asked for.
void leaveBracket();
