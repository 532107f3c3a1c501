// LP burning: a ticket can be used at two times of the day, and burns for half an hour.
#include "servers/lp_burning.h"

#include "net/messages/lobby_events.h"
#include "servers/servers.h"

namespace servers {
namespace {

// Once today's times are over, they are tomorrow's.
SCHEDULE_LP_BURNNING termsOf(const Clock& clock) {
  const int64_t today = (clock.now() + 2 * hour) / day * day;
  return {._seasonID = static_cast<int32_t>(today / day),
          ._startTime1st = today + 14 * hour,
          ._endTime1st = today + 15 * hour,
          ._startTime2nd = today + 21 * hour,
          ._endTime2nd = today + 22 * hour,
          ._winLpRate = 200,
          ._loseLpRate = 150,
          ._addTicketCnt = 3};
}

// Each day's times have their own tickets.
USER_LP_BURNING_INFO& burningOf(Player& player) {
  USER_LP_BURNING_INFO& info = player.state<USER_LP_BURNING_INFO>();
  const SCHEDULE_LP_BURNNING terms = termsOf(player.servers.clock);
  if (info._season != terms._seasonID) info = {terms._seasonID, terms._addTicketCnt, info._activeEndTime};
  return info;
}

const Answer state{[](Player& player, const P_CG_REFRESH_LP_BURNNING_INFO&) {
  P_GC_REFRESH_LP_BURNNING_INFO reply;
  reply._info = burningOf(player);
  player.send(reply);
}};
const Answer schedule{[](Player& player, const P_CG_REFRESH_LP_BURNNING_SCHEDULE&) {
  P_GC_REFRESH_LP_BURNING_SCHEDULE reply;
  reply._scheduleInfo = termsOf(player.servers.clock);
  player.send(reply);
}};

const Answer toggle{[](Player& player, const P_CG_LP_BURNNING_TOGGLE&) {
  constexpr int64_t lasts = 1800;  // seconds
  USER_LP_BURNING_INFO& info = burningOf(player);
  const int64_t now = player.servers.clock.now();
  if (now < info._activeEndTime)
    info._activeEndTime = 0;
  else if (info._remainCount > 0) {
    --info._remainCount;
    info._activeEndTime = now + lasts;
  }
  P_GC_LP_BURNNING_TOGGLE reply;
  reply._info = info;
  player.send(reply);
}};

}  // namespace

int burningRate(Player& player, bool isWon) {
  if (player.servers.clock.now() >= burningOf(player)._activeEndTime) return 100;
  const SCHEDULE_LP_BURNNING terms = termsOf(player.servers.clock);
  return isWon ? terms._winLpRate : terms._loseLpRate;
}

}  // namespace servers
