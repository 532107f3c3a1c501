#pragma once

#include <string_view>

#include "engine/draw.h"

namespace engine {

// Shown in place of a picture that cannot be read: a quiet card with the name on it.
Picture standInPicture(std::string_view name, int width = 160, int height = 100);

}  // namespace engine
