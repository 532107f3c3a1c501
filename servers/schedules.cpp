// When the tournaments and events are: always now.
#include "core/dates.h"
#include "net/messages/lobby.h"
#include "servers/servers.h"
#include "servers/tournament_final.h"
#include "servers/tournament_league.h"

namespace servers {
namespace {

constexpr int64_t hour = 3600, day = 24 * hour;

const Answer tournaments{[](Player& player, const P_CG_SCHEDULE_INFO&) { tellSchedule(player); }};

// The lottery is open for two days.
const WebAnswer lottery{
    "/middleware/lottery/schedule", [](const WebRequest& request) {
      const int64_t start = request.servers.clock.now() / day * day;
      const auto text = [](int64_t time) {
        std::string written = data::dateText(time);
        written[written.find(' ')] = 'T';
        return written;
      };
      return success(
          {{"schedule", {{"startTime", text(start + 12 * hour)}, {"endTime", text(start + 2 * day)}}}});
    }};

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
