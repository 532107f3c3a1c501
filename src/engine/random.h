// The game's random generator.
#pragma once

#include <cstdint>

namespace engine::random {

void seed(uint64_t value);
int range(int from, int to);        // from <= result < to; `from` when that is empty
float range(float from, float to);  // both ends included

}  // namespace engine::random
