// Making a PNG of a whole screen takes a quarter of a second, which no frame has.
#pragma once

#include <future>

#include "engine/draw.h"

namespace engine {

// With a window on another thread; else at the first get().
std::future<std::vector<uint8_t>> encodePngLater(Picture picture);

}  // namespace engine
