// LP burning as the servers have told it: the day's two periods in which ranked matches change the ladder points by
// other rates, and the player's tickets for them.
#pragma once

#include <optional>

#include "core/game_state.h"
#include "data/records/lobby_events.h"
#include "data/records/season_schedules.h"
#include "net/game/wire.h"

struct LpBurning {
  enum State : int32_t { off, withinTheHour, burning };
  std::optional<int64_t> end() const;  // of the period that runs now
  int64_t nextStart() const;           // of the day's two; once the first has begun, the second

  SCHEDULE_LP_BURNNING LpBurningSchedule;
  USER_LP_BURNING_INFO UserLpBurningInfo;
};
inline LpBurning& lpBurning() { return gameState<LpBurning>(); }

namespace util {
LpBurning::State LpBurningState();
}  // namespace util

namespace NetworkProcess {
net::Sent Send_CG_REFRESH_LP_BURNNING_INFO();
net::Sent Send_CG_REFRESH_LP_BURNNING_SCHEDULE();
net::Sent Send_CG_LP_BURNNING_TOGGLE();
}  // namespace NetworkProcess
