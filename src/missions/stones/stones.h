// The stepping stones as the servers have told them: their season, and how far the player has come.
#pragma once

#include "core/game_state.h"
#include "core/saved.h"
#include "core/time_window.h"
#include "data/records/lobby_events.h"
#include "data/records/season_schedules.h"
#include "data/records/stepping_stones.h"
#include "net/game/wire.h"

struct SteppingStones {
  BANNER_GUIDE_SCHEDULE SteppingStoneSchedule;
  USER_STEPPING_STONE_INFO UserSteppingStoneInfo;

  TimeWindow season() const { return {SteppingStoneSchedule._startTime, SteppingStoneSchedule._endTime}; }
};
inline SteppingStones& steppingStones() { return gameState<SteppingStones>(); }
inline const Saved<bool> steppingStonesReset{"STEPPING_STONE_RESET"};  // the new prize was not shown yet

namespace util {
inline bool CanSteppingStone() { return steppingStones().season().isOpen(TimeWindow::withEnd); }
inline bool IsClearSteppingStone() { return steppingStones().UserSteppingStoneInfo._curStep == steppingGoal; }
inline bool IsNewSteppingStone() {  // a step can be taken
  return steppingStones().UserSteppingStoneInfo._remainCount >= 1 && !IsClearSteppingStone();
}
}  // namespace util

namespace NetworkProcess {
net::Sent Send_CG_STEPPING_STONE_SCHEDULE();
net::Sent Send_CG_REFRESH_STEPPING_STONE_INFO();
net::Sent Send_CG_STEPPING_STONE_RUN(int32_t stepId);
}  // namespace NetworkProcess
