// Who keeps the player from touching the UI: scene changes, requests that need their answer, animations. It
// takes touches again when the last InputHold is gone.
#pragma once

#include <vector>

#include "app/input_hold.h"
#include "engine/hook.h"

class InputLock {
 public:
  bool IsLockPacket() const { return !holds_.empty(); }
  void ClearLock();  // releases all of them

  static inline engine::Hook<void(bool on)> switchTouches;  // of the UI
  static inline engine::Hook<void()> endWaits;              // called when all locks are taken away

  InputLock() = default;
  InputLock(const InputLock&) = delete;
  InputLock& operator=(const InputLock&) = delete;
  ~InputLock();

 private:
  friend class InputHold;
  void tell(bool wasLocked) const;

  std::vector<InputHold::State*> holds_;
};
