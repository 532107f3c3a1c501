#include "core/color_markup.h"

#include <cstdio>

namespace {

std::string hex(const engine::Color& color) {
  const auto byte = [](float part) { return static_cast<int>(std::lround(engine::clamp01(part) * 255)); };
  char digits[9];
  std::snprintf(digits, sizeof digits, "%02X%02X%02X%02X", byte(color.r), byte(color.g), byte(color.b),
                byte(color.a));
  return digits;
}

}  // namespace

std::string ExtensionDefine::ToColor(std::string_view value, const engine::Color& color) {
  return "<color=#" + hex(color) + ">" + std::string(value) + "</color>";
}

std::string ExtensionDefine::ToWidgetColor(std::string_view value, const engine::Color& color) {
  return "[" + hex(color) + "]" + std::string(value) + "[-]";
}
