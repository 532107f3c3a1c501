// Rock, paper, scissors as the servers have told it.
#pragma once

#include "core/game_state.h"
#include "data/records/lobby_events.h"

inline USER_RPS_INFO& userRPSInfo() { return gameState<USER_RPS_INFO>(); }

namespace util {
bool CanRPS();                     // while its entry of the event guide runs
int32_t GetCurrentRPSChallenge();  // those that time has brought, without the ones played
inline bool hasRPSChallenge() { return CanRPS() && GetCurrentRPSChallenge() > 0; }
}  // namespace util
