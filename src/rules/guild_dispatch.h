// Who may dispatch for the guild.
#pragma once

#include "core/time_manager.h"

// A member has to wait a week after joining.
inline bool mayDispatch(int64_t joinTime) {
  return now() - joinTime >= TimeManager::WEEK_DAY * TimeManager::DAY_SEC;
}
