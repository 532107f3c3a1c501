// The pauses before something is asked for again: each is twice as long as the one before. When a service comes back,
// not all questions of all players may reach it at once, so long ones are scattered. Short ones stay as they are, for a
// short failure has to be over soon.
#pragma once

#include <algorithm>

#include "engine/random.h"

class Pauses {
 public:
  explicit Pauses(float first, float longest) : next_(first), longest_(longest) {}  // in seconds

  float next() {
    constexpr float shortOnes = 60;
    const float pause = next_;
    next_ = std::min(2 * pause, longest_);
    return pause < shortOnes ? pause : engine::random::range(pause / 2, pause);
  }
  bool areLong() const { return next_ >= longest_; }

 private:
  float next_, longest_;
};
