// Covers the screen and locks the input while a routine waits for an answer; in a match it does nothing. It
// ends with the routine, also when that is stopped because its screen closes, and takes nobody else's away:
//
//   const WaitLock lock;
//   const auto answer = co_await reply<P_GC_USE_TUTORIAL>(request);
//
// A tap or drag that has begun is never taken away: the game may send requests by itself.
#pragma once

#include "engine/routine.h"

class POPUP_Base;

class WaitLock {
 public:
  WaitLock() : covering_(engine::startFree(cover(), "WaitLock")) {}
  ~WaitLock();
  WaitLock(const WaitLock&) = delete;
  WaitLock& operator=(const WaitLock&) = delete;

 private:
  engine::Routine cover();

  engine::RoutineHandle covering_;
};

// A service may hang for half a minute, and a call to a match can't wait as long. Until this question is answered,
// nothing that waits covers the screen, and nobody's InputHold keeps touches away.
engine::Routine makeWayFor(engine::Ref<POPUP_Base> question);
