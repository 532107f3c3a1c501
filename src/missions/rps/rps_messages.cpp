// What the servers tell of rock, paper, scissors, and when they are asked.
#include "app/timed_records.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_minigame.h"
#include "data/tables/data_manager.h"
#include "items/owned/mailbox.h"
#include "missions/guide/entries.h"
#include "missions/rps/rps.h"
#include "net/messages/mini_games.h"

namespace {

const TimedRecord day{{.ask = NetworkProcess::Send_CG_REFRESH_RPS_INFO,
                       .end = [] { return userRPSInfo().nextResetTime; },
                       .login = net::LoginStep::rockPaperScissors}};

const net::OnMessage handlers[] = {
    net::OnMessage([](const P_GC_REFRESH_RPS_INFO& told) { userRPSInfo() = told.info; }),
    net::OnMessage([](const P_GC_PLAY_RPS& reply) {
      userRPSInfo().runCount = reply._runCount;
      userRPSInfo().winStreak = reply._winStreak;
      NetworkProcess::Send_CG_USER_MAIL_LIST();  // its prize
    }),
    net::OnMessage([](const P_GC_REWARD_RPS_STREAK& reply) {
      userRPSInfo().winStreakRewardId = reply._winStreakRewardId;
      NetworkProcess::Send_CG_USER_MAIL_LIST();
    })};

}  // namespace

bool util::CanRPS() { return guide::openEntry(Define::USER_GUIDE_POPUP::ROCK_PAPER_SCISSORS) != nullptr; }

int32_t util::GetCurrentRPSChallenge() {
  const USER_RPS_INFO& own = userRPSInfo();
  const int64_t gathered = own.accumulateSecond + now() - own.lastAccumulateTime;
  int32_t challenges = 0;
  for (const RPS_CONST_INFO& row : tables()._listRPSConstInfo)
    if (row._time <= gathered) challenges += row._count;
  return challenges - own.runCount;
}

namespace NetworkProcess {

net::Sent Send_CG_REFRESH_RPS_INFO() { return net::send(P_CG_REFRESH_RPS_INFO()); }
net::Sent Send_CG_PLAY_RPS(int32_t mode) { return net::send(P_CG_PLAY_RPS{.selectValue = mode}); }
net::Sent Send_CG_REWARD_RPS_STREAK() { return net::send(P_CG_REWARD_RPS_STREAK()); }

}  // namespace NetworkProcess
