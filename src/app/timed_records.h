// What the servers tell only when they are asked, and what holds only for a time: a season, a day's tries.
// A feature says beside its store how such a record is asked for and when it is over:
//
//   const TimedRecord trials{{.ask = Send_CG_REFRESH_TRIAL_SCHEDULE,
//                             .end = [] { return global().TrialScheduleInfo.endTime; },
//                             .login = LoginStep::trialSchedule}};
//
// The lobby and the scenes beside it ask anew for all that is over, so no screen has to.
#pragma once

#include "core/time_window.h"
#include "engine/routine.h"
#include "net/game/after_login.h"

struct TimedRecord {
  struct Terms {
    std::function<void()> ask;
    int64_t (*end)() = [] { return int64_t{0}; };  // 0 or less: it is not known, or the servers plan none
    std::optional<net::LoginStep> login = {};      // the place in which each login asks for it, too
    bool (*isWanted)() = [] { return true; };
    void (*forget)() = [] {};  // called at the login, and while it isn't wanted
  };
  TimedRecord(Terms terms);
};

// When the first of these entries ends and others may follow. One that has just ended counts, too: the servers may
// still have told of it because their clocks differ.
template <class List, class Member>
int64_t firstEnd(const List& list, Member end) {
  constexpr int64_t lateness = 60;
  int64_t first = TimeWindow::endless;
  for (const auto& entry : list)
    if (entry.*end > now() - lateness) first = std::min<int64_t>(first, entry.*end);
  return first;
}

// Goes on until its owner ends it.
engine::Routine keepRecordsFresh();
