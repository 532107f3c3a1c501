// When the server's next day begins, for all that starts over each day.
#pragma once

#include "core/time_manager.h"

inline int64_t tomorrow() { return TimeManager::NowDayTime() + TimeManager::DAY_SEC; }

// Until when an answer counts that may come from a server for which the day, or something else, hasn't begun yet: for a
// minute, and for the rest of the day once it is told again. `toldAt` is kept from one answer to the next.
inline int64_t countsUntil(int64_t& toldAt) {
  const bool isToldAgain = std::exchange(toldAt, now()) >= TimeManager::NowDayTime();
  return isToldAgain ? tomorrow() : std::min(tomorrow(), now() + TimeManager::MIN_SEC);
}
