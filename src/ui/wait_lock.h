// Covers the screen and locks the input while a routine waits for an answer; in a match it does nothing. It
// ends with the routine, also when that is stopped because its screen closes, and takes nobody else's away:
//
//   const WaitLock lock;
//   const auto answer = co_await reply<P_GC_USE_TUTORIAL>(request);
#pragma once

class WaitLock {
 public:
  WaitLock();
  ~WaitLock();
  WaitLock(const WaitLock&) = delete;
  WaitLock& operator=(const WaitLock&) = delete;
};
