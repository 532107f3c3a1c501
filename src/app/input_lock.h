// Who keeps the player from touching the UI: scene changes, requests that need their answer, animations. It
// takes touches again when the last InputHold is gone.
#pragma once

#include <functional>
#include <vector>

#include "app/input_hold.h"

class InputLock {
 public:
  bool IsLockPacket() const { return !holds_.empty(); }
  void ClearLock();  // releases all of them

  // Sets the function that switches the UI's input on and off.
  static void setSwitch(std::function<void(bool on)> turn);
  // Sets what else is called when all locks are taken away.
  static void setCleared(std::function<void()> cleared);

  InputLock() = default;
  InputLock(const InputLock&) = delete;
  InputLock& operator=(const InputLock&) = delete;
  ~InputLock();

 private:
  friend class InputHold;
  void tell(bool wasLocked) const;

  std::vector<InputHold::State*> holds_;
};
