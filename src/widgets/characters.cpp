/*
 * Measures the first character in bytes: it starts with the font's letter and adds what Unicode
 * properties show to belong to it.
 */
#include "widgets/characters.h"

#include <unicode/uchar.h>

#include "widgets/font.h"

namespace widget {

size_t characterLength(std::string_view text) {
  constexpr std::string_view joiner = "\u200D";
  const auto next = [&](size_t at) { return static_cast<UChar32>(codePoint(text.substr(at))); };
  const auto isHalfFlag = [](UChar32 c) { return u_hasBinaryProperty(c, UCHAR_REGIONAL_INDICATOR) != 0; };
  size_t length = Font::letterLength(text);
  const auto takeNext = [&] { length += Font::letterLength(text.substr(length)); };
  // Each half of a flag takes four bytes in UTF-8, so a plain flag gives 8.
  if (isHalfFlag(next(0)) && isHalfFlag(next(length))) takeNext();
  while (text.substr(0, length).ends_with(joiner) &&
         u_hasBinaryProperty(next(length), UCHAR_EXTENDED_PICTOGRAPHIC) != 0)
    takeNext();
  return length;
}

}  // namespace widget
