// For looking at one character on the board: everybody's piece gets its body. Reached by
// `gameState<FixedCharacter>()`; only tests set it yet.
#pragma once

#include <cstdint>

struct FixedCharacter {
  int32_t fixCharID = -1;  // -1: everybody has their own
};
