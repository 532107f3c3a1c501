// What only the league tournament's own screens ask and need to know.
#pragma once

#include "net/game/wire.h"

namespace NetworkProcess {
net::Sent Send_CG_LEAGUE_TOURNAMENT_APPLY();
net::Sent Send_CG_LEAGUE_TOURNAMENT_WINNER(int32_t rankLadderGrade);
net::Sent Send_CG_LEAGUE_TOURNAMENT_GET_CHARACTER_INFO(int32_t groupNumber);  // of that bracket's finalists
// The player's group of the bracket that is shown. For who isn't in it any more it is the first one, which the
// group table that is held then names, too.
net::Sent Send_CG_LEAGUE_TOURNAMENT_MATCHTABLE_IN_GROUP();
}  // namespace NetworkProcess

bool isTableRefused(int32_t errorCode);  // whether the server refused to tell a group's players
int32_t playersInStage(int32_t stage);   // stages count down to 1, the final
bool isTopRank(int64_t rank);            // one of those whose fees and rewards go by the rank itself
