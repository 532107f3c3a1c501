#include "core/plain_text.h"

namespace data {

std::string repairedUtf8(std::string_view bytes) {
  static constexpr std::string_view replacement = "\xEF\xBF\xBD";
  std::string text;
  text.reserve(bytes.size());
  for (size_t i = 0; i < bytes.size();) {
    const uint8_t lead = bytes[i];
    if (lead < 0x80) {
      text += bytes[i++];
      continue;
    }
    // The second byte's range keeps out overlong forms, surrogates and what lies past U+10FFFF.
    const int length = lead >= 0xC2 && lead <= 0xDF   ? 2
                       : (lead & 0xF0) == 0xE0        ? 3
                       : lead >= 0xF0 && lead <= 0xF4 ? 4
                                                      : 0;
    uint8_t low = 0x80, high = 0xBF;
    if (lead == 0xE0) low = 0xA0;
    if (lead == 0xED) high = 0x9F;
    if (lead == 0xF0) low = 0x90;
    if (lead == 0xF4) high = 0x8F;
    size_t good = 1;
    while (static_cast<int>(good) < length && i + good < bytes.size()) {
      const uint8_t next = bytes[i + good];
      if (next < low || next > high) break;
      low = 0x80;
      high = 0xBF;
      ++good;
    }
    if (length != 0 && static_cast<int>(good) == length)
      text += bytes.substr(i, length);
    else
      text += replacement;
    i += good;
  }
  return text;
}

std::string_view firstBytes(std::string_view text, size_t most) {
  while (most > 0 && most < text.size() && (text[most] & 0xC0) == 0x80) --most;
  return text.substr(0, most);
}

}  // namespace data
