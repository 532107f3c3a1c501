#include "core/plain_text.h"

#include <unicode/unistr.h>

namespace data {

std::string repairedUtf8(std::string_view bytes) {
  std::string text;
  icu::UnicodeString::fromUTF8(bytes).toUTF8String(text);
  return text;
}

std::string_view firstBytes(std::string_view text, size_t most) {
  while (most > 0 && most < text.size() && (text[most] & 0xC0) == 0x80) --most;
  return text.substr(0, most);
}

}  // namespace data
