// Keeps the player from touching the UI for as long as it lives. It frees only what it took, and nobody
// else's release frees it:
//
//   Routine open() {
//     const InputHold hold;  // also ends when the routine does, with its screen
//     co_await seconds(0.5);
//   }
//
// A routine that is paused by its handle's `stop` keeps its hold meanwhile: `end` it instead.
#pragma once

#include <memory>

class InputHold {
 public:
  InputHold();
  explicit InputHold(float timeOut);  // seconds after which it lets go by itself
  InputHold(InputHold&&) noexcept = default;
  InputHold& operator=(InputHold other) noexcept {
    std::swap(state_, other.state_);
    return *this;
  }
  ~InputHold() { release(); }

  void release();
  bool holds() const;  // until `release`, the time-out, or InputLock::ClearLock

  struct State;

 private:
  std::shared_ptr<State> state_;
};
