// When the tournaments and events are: always now.
#include "core/dates.h"
#include "net/messages/lobby.h"
#include "net/messages/world_run.h"
#include "servers/servers.h"
#include "servers/tournament_final.h"
#include "servers/tournament_league.h"

namespace servers {
namespace {

constexpr int64_t hour = 3600, day = 24 * hour, week = 7 * day;
constexpr int32_t season = 1;

int64_t today(const Player& player) { return player.servers.clock.now() / day * day; }

const Answer tournaments{[](Player& player, const P_CG_SCHEDULE_INFO&) { tellSchedule(player); }};

const Answer worldRun{[](Player& player, const P_CG_REFRESH_WORLD_RUN_SCHEDULE&) {
  P_GC_REFRESH_WORLD_RUN_SCHEDULE reply;
  reply.info.season = season;
  reply.info.runStartTime = today(player);
  reply.info.runEndTime = reply.info.coolStartTime = today(player) + 5 * day;
  reply.info.coolEndTime = reply.info.rewardStartTime = reply.info.runEndTime + hour;
  reply.info.rewardEndTime = today(player) + week;
  player.send(reply);
}};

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
