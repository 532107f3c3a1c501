// The lucky draw as the servers have told it: its season, and how far the player has come.
#pragma once

#include "core/game_state.h"
#include "core/time_window.h"
#include "data/records/lobby_events.h"
#include "data/records/season_schedules.h"
#include "net/game/wire.h"

struct LuckyDraw {
  LUCKY_DRAW_SCHEDULE LuckyDrawSchedule;
  USER_LUCKY_DRAW_INFO UserLuckyDrawInfo;

  TimeWindow season() const { return {LuckyDrawSchedule._startTime, LuckyDrawSchedule._endTime}; }
  bool isLastDay() const { return now() > season().end - TimeManager::DAY_SEC; }  // or over
};
inline LuckyDraw& luckyDraw() { return gameState<LuckyDraw>(); }

namespace util {
inline bool CanLuckyDraw() { return luckyDraw().season().isOpen(TimeWindow::withEnd); }
}  // namespace util

namespace NetworkProcess {
net::Sent Send_CG_LUCKY_DRAW_SCHEDULE();
net::Sent Send_CG_REFRESH_LUCKY_DRAW_INFO();
net::Sent Send_CG_LUCKY_DRAW_RUN(int32_t badgeId);
net::Sent Send_CG_LUCKY_DRAW_REWARD();
}  // namespace NetworkProcess
