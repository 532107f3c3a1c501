// LP burning is switched on for a ticket, and off again. Its schedule is empty, so only tests switch it on.
#include "net/messages/lobby_events.h"
#include "servers/servers.h"

namespace servers {
namespace {

struct Burning {
  USER_LP_BURNING_INFO info{._season = 1, ._remainCount = 3};
};

const Answer state{[](Player& player, const P_CG_REFRESH_LP_BURNNING_INFO&) {
  P_GC_REFRESH_LP_BURNNING_INFO reply;
  reply._info = player.state<Burning>().info;
  player.send(reply);
}};
const Answer schedule{[](Player& player, const P_CG_REFRESH_LP_BURNNING_SCHEDULE&) {
  player.send(P_GC_REFRESH_LP_BURNING_SCHEDULE());
}};

const Answer toggle{[](Player& player, const P_CG_LP_BURNNING_TOGGLE&) {
  constexpr int64_t lasts = 1800;  // seconds
  USER_LP_BURNING_INFO& info = player.state<Burning>().info;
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
}  // namespace servers
