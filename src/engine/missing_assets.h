// How the records of `assets::missing` begin that are no assets.
#pragma once

#include <string_view>

namespace engine::assets {

constexpr std::string_view missingText = "text ", missingPart = "part ";

}  // namespace engine::assets
