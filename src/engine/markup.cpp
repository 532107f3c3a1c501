/*
 * Reads colours from hex digits, alone or in brackets at the start of a text.
 */
#include "engine/markup.h"

#include "engine/numbers.h"

namespace engine {

std::optional<Color> hexColor(std::string_view digits) {
  if (digits.size() != 6 && digits.size() != 8) return {};
  const auto value = exactNumber<uint32_t>(digits, 16);
  if (!value) return {};
  // Six digits have no alpha, so they move up a byte and become opaque: FF0000 turns into
  // FF0000FF.
  return Color::hex(digits.size() == 8 ? *value : *value << 8 | 255);
}

size_t colorCode(std::string_view text, Color& color, bool& back) {
  back = text.starts_with("[-]");
  if (back) return 3;
  constexpr size_t longest = sizeof "[RRGGBBAA]" - 1;
  // A bracket that closes later cannot belong to a code, so the rest of a long text is not
  // searched.
  const size_t close = text.substr(0, longest).find(']');
  if (!text.starts_with('[') || close == text.npos) return 0;
  const auto read = hexColor(text.substr(1, close - 1));
  if (!read) return 0;
  color = *read;
  return close + 1;
}

}  // namespace engine
