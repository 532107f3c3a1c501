#include "tournament/shared/cup_requests.h"

#include "app/tournament_state.h"

namespace NetworkProcess {

net::Sent Send_CG_TOURNAMENT_INFO() { return net::send(P_CG_TOURNAMENT_INFO()); }
net::Sent Send_CG_TOURNAMENT_APPLY() { return net::send(P_CG_TOURNAMENT_APPLY()); }
net::Sent Send_CG_TOURNAMENT_WINNER() { return net::send(P_CG_TOURNAMENT_WINNER()); }
net::Sent Send_CG_TOURNAMENT_GET_OPPONENT() { return net::send(P_CG_TOURNAMENT_GET_OPPONENT()); }
net::Sent Send_CG_TOURNAMENT_GETCHARACTER_INFO() { return net::send(P_CG_TOURNAMENT_GETCHARACTER_INFO()); }

net::Sent Send_CG_LEAGUE_TOURNAMENT_GET_OPPONENT() {
  const auto& own = league()._tournamentPlayInfo;
  if (!own) return {};
  return net::send(P_CG_LEAGUE_TOURNAMENT_GET_OPPONENT{.tournamentGroupNumber = own->tournamentGroupNumber});
}

net::Sent Send_CG_LEAGUE_TOURNAMENT_RANK_LADDER_INFO() {
  return net::send(P_CG_LEAGUE_TOURNAMENT_RANK_LADDER_INFO());
}

}  // namespace NetworkProcess
