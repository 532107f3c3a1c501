#pragma once

#include <cstdint>

// `gameState<ServerTimes>()`: times as the game server last told them, in seconds since 1970.
struct ServerTimes {
  int64_t ServerTime = 0;
  int64_t ResetTime_Gift = 0, ResetTime_VeyShield = 0;
};
