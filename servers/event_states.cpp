// The events and side modes, as a player finds them who has not taken part yet. Each starts over at midnight.
#include "net/messages/lobby_events.h"
#include "net/messages/membership.h"
#include "net/messages/season_pass.h"
#include "servers/servers.h"

namespace servers {
namespace {

constexpr int64_t hour = 3600, day = 24 * hour, week = 7 * day;
constexpr int32_t season = 1;
int64_t today(const Player& player) { return player.servers.clock.now() / day * day; }

// For the replies whose record has a season and a reset.
template <class Request, class Reply>
Answer fresh() {
  return Answer{[](Player& player, const Request&) {
    Reply reply;
    reply._info._season = season;
    reply._info._resetTime = today(player) + day;
    player.send(reply);
  }};
}

template <class Request, class Reply>
Answer empty() {
  return Answer{[](Player& player, const Request&) { player.send(Reply()); }};
}

const Answer untouched[] = {empty<P_CG_REFRESH_LP_BURNNING_INFO, P_GC_REFRESH_LP_BURNNING_INFO>(),
                            empty<P_CG_REFRESH_LP_BURNNING_SCHEDULE, P_GC_REFRESH_LP_BURNING_SCHEDULE>()};

}  // namespace
}  // namespace servers
