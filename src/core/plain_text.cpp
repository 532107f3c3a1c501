/*
 * Mends malformed UTF-8 and shortens texts without splitting a character.
 */
#include "core/plain_text.h"

#include <unicode/utf8.h>

namespace data {

std::string repairedUtf8(std::string_view bytes) {
  std::string text;
  text.reserve(bytes.size());
  const auto size = static_cast<int32_t>(bytes.size());
  for (int32_t i = 0; i < size;) {
    const int32_t first = i;
    UChar32 letter = 0;
    // Moves i past one character or one malformed sequence, and makes letter negative for the
    // latter.
    U8_NEXT(bytes.data(), i, size, letter);
    text += letter < 0 ? std::string_view("\xEF\xBF\xBD") : bytes.substr(first, i - first);
  }
  return text;
}

// One three-byte character with most at 2 steps back over both continuation bytes to 0, which
// gives an empty text.
std::string_view firstBytes(std::string_view text, size_t most) {
  while (most > 0 && most < text.size() && (text[most] & 0xC0) == 0x80) --most;
  return text.substr(0, most);
}

}  // namespace data
