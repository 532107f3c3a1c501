// What the screens of the cup and of the league ask the game server, beside the requests of app/tournament_state.h.
#pragma once

#include "net/game/wire.h"

namespace NetworkProcess {
net::Sent Send_CG_TOURNAMENT_INFO();  // which the server tells by itself as well
net::Sent Send_CG_TOURNAMENT_APPLY();
net::Sent Send_CG_TOURNAMENT_WINNER();               // the answer opens the screen of the winner
net::Sent Send_CG_TOURNAMENT_GET_OPPONENT();         // in the present stage
net::Sent Send_CG_TOURNAMENT_GETCHARACTER_INFO();    // of the two who played the final
net::Sent Send_CG_LEAGUE_TOURNAMENT_GET_OPPONENT();  // in the player's own bracket
net::Sent Send_CG_LEAGUE_TOURNAMENT_RANK_LADDER_INFO();
}  // namespace NetworkProcess
