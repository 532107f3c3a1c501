// Covers the screen and locks the input while a routine waits for an answer; in a match it does nothing. It
// ends with the routine, also when that is stopped because its screen closes, and takes nobody else's away:
//
//   const WaitLock lock;
//   const auto answer = co_await reply<P_GC_USE_TUTORIAL>(request);
#pragma once

#include "engine/routine.h"
#include "ui/gui_manager.h"

class WaitLock {
 public:
  WaitLock();
  ~WaitLock();
  WaitLock(const WaitLock&) = delete;
  WaitLock& operator=(const WaitLock&) = delete;
};

// Many locked requests in a row shut the screen for long. Between two of them the player can answer what has opened
// since the first, such as a call to a match:
//
//   const Interruptions interruptions;
//   while (...) {
//     co_await reply<P_GC_REWARD_DUELIST>(request);
//     co_await interruptions.answered();
//   }
class Interruptions {
 public:
  auto answered() const {
    return engine::until([before = openBefore_] { return GUIManager::openPopups() <= before; });
  }

 private:
  int openBefore_ = GUIManager::openPopups();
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

// For answers of a service that may hang: a call to a match can be answered meanwhile.
class YieldingWaitLock {
 public:
  YieldingWaitLock() : covering_(engine::startFree(cover(), "YieldingWaitLock")) {}
  ~YieldingWaitLock() { covering_.end(); }
  YieldingWaitLock(const YieldingWaitLock&) = delete;
  YieldingWaitLock& operator=(const YieldingWaitLock&) = delete;

 private:
  static engine::Routine cover();

  engine::RoutineHandle covering_;
};
