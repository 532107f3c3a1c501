// Rock, paper, scissors as the servers have told it.
#pragma once

#include "core/game_state.h"
#include "data/records/lobby_events.h"
#include "net/game/wire.h"

inline USER_RPS_INFO& userRPSInfo() { return gameState<USER_RPS_INFO>(); }

namespace util {
bool CanRPS();                     // while its entry of the event guide runs
int32_t GetCurrentRPSChallenge();  // those that time has brought, without the ones played
inline bool hasRPSChallenge() { return CanRPS() && GetCurrentRPSChallenge() > 0; }
}  // namespace util

namespace NetworkProcess {
net::Sent Send_CG_REFRESH_RPS_INFO();
net::Sent Send_CG_PLAY_RPS(int32_t mode);
net::Sent Send_CG_REWARD_RPS_STREAK();
}  // namespace NetworkProcess
