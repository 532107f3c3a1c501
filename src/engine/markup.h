#pragma once

#include <string_view>

#include "engine/math.h"

namespace engine {

// The length of the colour code at the start of the text, else 0: "[RRGGBB]", "[RRGGBBAA]" or "[-]", which
// takes the last one back, as `back` tells.
size_t colorCode(std::string_view text, Color& color, bool& back);

}  // namespace engine
