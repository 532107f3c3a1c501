// Covers the screen and locks the input while a routine waits for an answer; in a match it does nothing. It
// ends with the routine, also when that is stopped because its screen closes, and takes nobody else's away:
//
//   const WaitLock lock;
//   const auto answer = co_await reply<P_GC_USE_TUTORIAL>(request);
#pragma once

#include "engine/routine.h"

class WaitLock {
 public:
  WaitLock();
  ~WaitLock();
  WaitLock(const WaitLock&) = delete;
  WaitLock& operator=(const WaitLock&) = delete;
};

// For requests that the game may send by itself: it takes no tap or drag away that has begun.
class PoliteWaitLock {
 public:
  PoliteWaitLock() : showing_(engine::startFree(show(), "PoliteWaitLock")) {}
  ~PoliteWaitLock() { showing_.end(); }
  PoliteWaitLock(const PoliteWaitLock&) = delete;
  PoliteWaitLock& operator=(const PoliteWaitLock&) = delete;

 private:
  engine::Routine show();

  std::optional<WaitLock> lock_;
  engine::RoutineHandle showing_;
};
