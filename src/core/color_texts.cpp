#include "core/color_texts.h"

#include <charconv>
#include <cstdio>

namespace util {

engine::Color GetColorFromHexStr(std::string_view text) {
  uint32_t value = 0;
  const char* const end = text.data() + text.size();
  if (text.size() != 8 || std::from_chars(text.data(), end, value, 16).ptr != end) return {0, 0, 0, 1};
  return engine::Color::hex(value);
}

engine::Color GetColorFromHexStr_notAlpha(std::string_view text) {
  return GetColorFromHexStr(std::string(text) + "FF");
}

std::string GetHexStrFormColor(const engine::Color& color) {
  const auto byte = [](float part) {
    return static_cast<unsigned>(std::lround(engine::clamp01(part) * 255));
  };
  char text[9];
  std::snprintf(text, sizeof text, "%02X%02X%02X%02X", byte(color.r), byte(color.g), byte(color.b),
                byte(color.a));
  return text;
}

}  // namespace util
