// When something is open, by the server's clock:
//
//   TimeWindow{sale.startTime, sale.endTime}.isOpen(TimeWindow::withEnd)
//   co_await serverTime(sale.endTime);
#pragma once

#include <algorithm>
#include <limits>

#include "core/time_manager.h"
#include "engine/routine.h"

struct TimeWindow {
  // Whether the seconds `start` and `end` themselves belong to the window. Features differ in this, so each
  // call says it.
  enum Bounds { withEnd, withoutEnd, withoutStartAndEnd };
  static constexpr int64_t endless = std::numeric_limits<int64_t>::max();

  int64_t start = 0, end = 0;  // seconds since 1970

  // This window with an open end, for schedules where an end of 0 or less means that there is none.
  TimeWindow openEnded() const { return {start, end <= 0 ? endless : end}; }

  bool isAhead(Bounds bounds, int64_t now = ::now()) const {
    return bounds == withoutStartAndEnd ? now <= start : now < start;
  }
  bool isOver(Bounds bounds, int64_t now = ::now()) const {
    return bounds == withEnd ? now > end : now >= end;
  }
  bool isOpen(Bounds bounds, int64_t now = ::now()) const {
    return !isAhead(bounds, now) && !isOver(bounds, now);
  }

  // Seconds until the window closes, never below 0.
  int64_t untilEnd(int64_t now = ::now()) const {
    return end == endless ? endless : std::max<int64_t>(0, end - now);
  }
};

// Waits until the server's clock has reached `time`, also if the clock is set meanwhile.
inline auto serverTime(int64_t time) {
  return engine::until([time] { return now() >= time; });
}
