// When the tournaments are.
#include "net/messages/lobby.h"
#include "servers/servers.h"
#include "servers/tournament_final.h"
#include "servers/tournament_league.h"

namespace servers {
namespace {

const Answer tournaments{[](Player& player, const P_CG_SCHEDULE_INFO&) { tellSchedule(player); }};

// There is no lottery.
const WebAnswer lottery("/middleware/lottery/schedule", [](const WebRequest&) { return success(); });

}  // namespace

void tellSchedule(const Player& player) {
  P_GC_SCHEDULE_INFO reply;
  reply.leagueTournamentMapID = 1;
  reply.leagueTournamentTimeInfos[0] = player.servers.state<League>().schedule();
  reply.tournamentTimeInfo.FromInfo(player.servers.state<Cup>().info);
  reply.finalTournamentTimeInfo = player.servers.state<Finals>().times;
  player.send(reply);
}

}  // namespace servers
