#pragma once

#include <optional>
#include <string_view>

#include "engine/math.h"

namespace engine {

// "RRGGBB" or "RRGGBBAA"; none for any other text.
std::optional<Color> hexColor(std::string_view digits);

// The length of the colour code at the start of the text, else 0: "[RRGGBB]" or "[RRGGBBAA]", which begin a
// `color`, or "[-]", which goes `back` to the one before.
size_t colorCode(std::string_view text, Color& color, bool& back);

}  // namespace engine
