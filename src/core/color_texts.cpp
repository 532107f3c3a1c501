/*
 * Converts between colours and hexadecimal digits, with opaque black for what can't be read.
 */
#include "core/color_texts.h"

#include <cstdio>

#include "engine/markup.h"

namespace util {

engine::Color GetColorFromHexStr(std::string_view text) {
  constexpr engine::Color black{0, 0, 0, 1};
  const bool hasAlpha = text.size() == 8;
  return hasAlpha ? engine::hexColor(text).value_or(black) : black;
}

engine::Color GetColorFromHexStr_notAlpha(std::string_view text) {
  // A text that has alpha already grows to ten digits here and gives black.
  return GetColorFromHexStr(std::string(text) + "FF");
}

std::string GetHexStrFormColor(const engine::Color& color) {
  const auto byte = [](float part) {
    // Rounds to the nearest: 0.5 gives 127.5, thus 128, written as 80.
    return static_cast<unsigned>(std::lround(engine::clamp01(part) * 255));
  };
  char text[9];
  std::snprintf(text, sizeof text, "%02X%02X%02X%02X", byte(color.r), byte(color.g), byte(color.b),
                byte(color.a));
  return text;
}

}  // namespace util
