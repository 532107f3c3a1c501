// Whoever comes back to a match sees what they have missed faster, until its newest turn or its end is shown.
#pragma once

#include "engine/world.h"

constexpr float catchingUp = 5;  // the time scale meanwhile

inline void endCatchingUp() {
  float& timeScale = engine::World::current().time.scale;
  if (timeScale == catchingUp) timeScale = 1;
}
