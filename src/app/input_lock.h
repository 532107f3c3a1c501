// Who keeps the player from touching the UI: scene changes, requests that need their answer, animations. It
// takes touches again when the last lock is gone.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <vector>

#include "app/input_hold.h"
#include "engine/routine.h"

class InputLock {
 public:
  bool IsLockPacket() const { return lockCount_ > 0 || !holds_.empty(); }
  void SetLockPacket(bool lock);  // adds a lock, or takes one away; an InputHold is safer
  void ClearLock();

  // False locks, true releases. A lock with an id and a time-out releases itself when its holder does not.
  // The holder releases with the same id and any time-out but 0, and then frees nothing but that lock.
  void SetActiveUICameraInput(bool flag, uint64_t id = 0, float timeOut = 0);
  // Sets the first flag now, and the second after `timeOut` seconds of real time.
  void SetActiveUICameraInput(bool beforeFlag, float timeOut, bool afterFlag);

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
  engine::Routine switchAfter(float seconds, bool flag);

  int32_t lockCount_ = 0;
  std::vector<InputHold::State*> holds_;
  std::map<uint64_t, InputHold> dictimeOutCameraInput_;  // by the id of the lock
  std::vector<engine::RoutineHandle> switching_;
};
