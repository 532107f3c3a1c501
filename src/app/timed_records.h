// What the servers tell only when they are asked, and what holds only for a time: a season, a day's tries.
// A feature says beside its store how such a record is asked for and when it is over:
//
//   const TimedRecord trials{{.ask = Send_CG_REFRESH_TRIAL_SCHEDULE,
//                             .end = [] { return global().TrialScheduleInfo.endTime; },
//                             .login = LoginStep::trialSchedule}};
//
// The lobby and the scenes beside it ask anew for all that is over, so no screen has to.
#pragma once

#include <limits>

#include "core/time_window.h"
#include "engine/routine.h"
#include "net/game/after_login.h"

struct TimedRecord {
  // The end of a record that has to come, and is asked for until it does.
  static constexpr int64_t missing = std::numeric_limits<int64_t>::min();

  struct Terms {
    std::function<void()> ask;                     // only asks: it is repeated until it is answered
    int64_t (*end)() = [] { return int64_t{0}; };  // 0: not known, or none; see `countsUntil`
    std::optional<net::LoginStep> login = {};      // the place in which each login asks for it, too
    bool (*isWanted)() = [] { return true; };
    void (*forget)() = [] {};  // called at the login, and while it isn't wanted
    void (*over)() = [] {};    // called once when it has ended, before the next one is asked for
  };
  TimedRecord(Terms terms);
};

// For what the player has of an event that runs: told as none, it has to come.
inline int64_t endOrMissing(int64_t end) { return end > 0 ? end : TimedRecord::missing; }

// When the first of these entries ends and others may follow. One that has just ended counts, too: the servers may
// still have told of it because their clocks differ. 0 for an empty list: others may follow at any time.
template <class List, class Member>
int64_t firstEnd(const List& list, Member end) {
  constexpr int64_t lateness = 60;
  int64_t first = std::ranges::empty(list) ? 0 : TimeWindow::endless;
  for (const auto& entry : list)
    if (entry.*end > now() - lateness) first = std::min<int64_t>(first, entry.*end);
  return first;
}

// Goes on until its owner ends it.
engine::Routine keepRecordsFresh();
