#pragma once

#include "engine/sound.h"

namespace engine {

// The seconds that it could take to play, whatever it says of itself.
double longestTime(const Sound& sound);

}  // namespace engine
