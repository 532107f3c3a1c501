// When a service comes back, not all questions of all players may reach it at once. So what has failed for long is asked
// again at a moment of its own. Short pauses stay as they are, for a short failure has to be over soon.
#pragma once

#include "engine/random.h"

inline float scattered(float pause) {
  constexpr float shortOnes = 60;  // seconds
  return pause < shortOnes ? pause : engine::random::range(pause / 2, pause);
}
