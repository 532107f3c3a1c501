// Colours as tables and templates write them.
#pragma once

#include <string>
#include <string_view>

#include "engine/math.h"

namespace util {

// Black for any other text.
engine::Color GetColorFromHexStr(std::string_view text);           // "RRGGBBAA"
engine::Color GetColorFromHexStr_notAlpha(std::string_view text);  // "RRGGBB"
std::string GetHexStrFormColor(const engine::Color& color);        // "FF000080"

}  // namespace util
