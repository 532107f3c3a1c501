#include "engine/markup.h"

namespace engine {

size_t colorCode(std::string_view text, Color& color, bool& back) {
  back = text.starts_with("[-]");
  if (back) return 3;
  const size_t close = text.substr(0, 10).find(']');
  if (close != 7 && close != 9) return 0;
  uint32_t value = 0;
  for (const char c : text.substr(1, close - 1)) {
    const int digit = c >= '0' && c <= '9'                 ? c - '0'
                      : (c | 32) >= 'a' && (c | 32) <= 'f' ? (c | 32) - 'a' + 10
                                                           : -1;
    if (digit < 0) return 0;
    value = value << 4 | digit;
  }
  color = Color::hex(close == 9 ? value : value << 8 | 255);
  return close + 1;
}

}  // namespace engine
