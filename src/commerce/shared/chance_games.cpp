#include "commerce/shared/chance_games.h"

#include "app/event_states.h"
#include "app/player_status.h"
#include "app/schedules.h"
#include "net/messages/jackpot.h"
#include "net/messages/lobby_events.h"
#include "net/messages/mini_games.h"
#include "ui/ui_events.h"

using namespace NetworkProcess;

namespace {

const net::OnMessage oddRankRewarded{[](const P_GC_ODD_RANK_REWARD& reply) {
  schedules().UserOddRankingInfo = reply.rankInfo;
  schedules().OddRankingSchedule = reply.scheduleInfo;
}};

engine::Routine announceWithWinners(P_GC_JACKPOT_BUY reply) {
  co_await refreshJackpotWinners();
  publish(reply);
}
const net::OnMessage jackpotPlayed{[](const P_GC_JACKPOT_BUY& reply) {
  UserJackpotData().UpdateUserJackpotInfo(reply._info, util::IsNormalStampUser());
  UserJackpotData().UpdateAccumedVey(reply._accumedVey);
  engine::startFree(announceWithWinners(reply), "Jackpot");
}};
const net::OnMessage jackpotTaken{[](const P_GC_JACKPOT_RECEIVE_HISTORY_REWARD& reply) {
  UserJackpotData().UpdateHistoryReward(reply.season);
  publish(reply);
}};

}  // namespace

namespace NetworkProcess {

net::Sent Send_CG_ODD_RANK_REWARD() { return net::send(P_CG_ODD_RANK_REWARD()); }
net::Sent Send_CG_JACKPOT_BUY() { return net::send(P_CG_JACKPOT_BUY()); }

net::Sent Send_CG_JACKPOT_RECEIVE_HISTORY_REWARD(int32_t historySeason) {
  return net::send(P_CG_JACKPOT_RECEIVE_HISTORY_REWARD{.season = historySeason});
}

}  // namespace NetworkProcess
