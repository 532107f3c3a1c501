#pragma once

#include "engine/sound.h"

namespace engine {

// The most seconds that its data can play. The length that the file claims does not count.
double longestTime(const Sound& sound);

}  // namespace engine
