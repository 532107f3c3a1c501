/*
 * Counts the holders that keep touches off and switches the UI only at the first and the last of
 * them. Each InputHold owns a State, and the lock lists plain pointers to these, so a State has to
 * leave the list before it goes.
 */
#include "app/input_lock.h"

#include "app/game_global.h"

// --- one holder's lock

struct InputHold::State {
  InputLock* lock = nullptr;  // null once it is let go
  engine::RoutineHandle timeOut = {};

  void release() {
    timeOut.end();
    // Emptying the pointer first makes a second release, as after ClearLock, do nothing.
    if (InputLock* const held = std::exchange(lock, nullptr)) {
      std::erase(held->holds_, this);
      held->tell(true);
    }
  }
  engine::Routine releaseAfter(float seconds) {
    co_await engine::seconds(seconds);
    release();
  }
};

InputHold::InputHold() : state_(new State{&global()}) {
  InputLock& lock = *state_->lock;
  const bool before = lock.IsLockPacket();
  lock.holds_.push_back(state_.get());
  lock.tell(before);
}

InputHold::InputHold(float timeOut) : InputHold() {
  state_->timeOut = engine::startFree(state_->releaseAfter(timeOut), "input lock");
}

void InputHold::release() {
  if (state_) state_->release();
}

bool InputHold::holds() const { return state_ && state_->lock != nullptr; }

// --- all of them

InputLock::~InputLock() {
  while (!holds_.empty()) holds_.back()->release();
}

void InputLock::tell(bool wasLocked) const {
  if (wasLocked != IsLockPacket()) switchTouches(wasLocked);
}

void InputLock::ClearLock() {
  while (!holds_.empty()) holds_.back()->release();
  endWaits();
}
