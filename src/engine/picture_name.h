// How a sprite renderer names its picture: "atlas/name", or by the path of a file of its own.
#pragma once

#include <string_view>

namespace engine {

std::string_view atlasOf(std::string_view picture);  // empty for a picture with a file of its own

}  // namespace engine
