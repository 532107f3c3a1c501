// Covers the screen and locks the input while a routine waits for an answer. It ends with the routine, also
// when that is stopped because its screen closes:
//
//   const WaitLock lock;
//   const auto answer = co_await reply<P_GC_USE_TUTORIAL>(request);
#pragma once

#include "ui/wait_overlays.h"

class WaitLock {
 public:
  WaitLock() { WaitOverlays::ShowWaitLockPacket(); }
  ~WaitLock() { WaitOverlays::HideWaitLockPacket(); }
  WaitLock(const WaitLock&) = delete;
  WaitLock& operator=(const WaitLock&) = delete;
};
