// When the server's next day begins, for all that starts over each day.
#pragma once

#include "core/time_manager.h"

inline int64_t tomorrow() { return TimeManager::NowDayTime() + TimeManager::DAY_SEC; }
