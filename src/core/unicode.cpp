/*
 * Converts between UTF-8 and single code points with ICU's macros and sorts letters by what they
 * show. Functions that take a UTF-8 text decode it with letters() first, so broken bytes reach
 * them as U+FFFD.
 */
#include "core/unicode.h"

#include <unicode/uchar.h>
#include <unicode/utf8.h>

std::u32string letters(std::string_view text) {
  std::u32string result;
  // Enough for any text, as a letter takes at least one byte.
  result.reserve(text.size());
  const auto size = static_cast<int32_t>(text.size());
  for (int32_t i = 0; i < size;) {
    UChar32 letter = 0;
    // Moves `i` on by itself, which is why the loop has no step.
    U8_NEXT_OR_FFFD(text.data(), i, size, letter);
    result += static_cast<char32_t>(letter);
  }
  return result;
}

std::string utf8(std::u32string_view letters) {
  std::string text;
  for (const char32_t letter : letters) {
    char bytes[U8_MAX_LENGTH];
    int32_t length = 0;
    // Checks nothing: the four bytes suffice for code points up to 0x10FFFF, and larger values
    // must not come in.
    U8_APPEND_UNSAFE(bytes, length, letter);
    text.append(bytes, length);
  }
  return text;
}

bool isBlank(char32_t letter) { return u_isUWhiteSpace(static_cast<UChar32>(letter)) != 0; }

bool showsNothing(char32_t letter) {
  const auto code = static_cast<UChar32>(letter);
  const bool isOwnSign = letter >= 0xE000 && letter <= 0xF8FF;  // one of the game's
  // Named one by one, since Unicode counts them neither as white space nor as ignorable.
  const bool isDrawnEmpty = letter == 0x2800 || (letter >= 0xFFF9 && letter <= 0xFFFB);
  return isBlank(letter) || u_isISOControl(code) != 0 ||
         u_hasBinaryProperty(code, UCHAR_DEFAULT_IGNORABLE_CODE_POINT) != 0 || isDrawnEmpty || isOwnSign;
}

// False for an empty text too.
bool hasVisibleLetter(std::string_view text) { return !std::ranges::all_of(letters(text), showsNothing); }

char32_t toLower(char32_t letter) { return static_cast<char32_t>(u_tolower(static_cast<UChar32>(letter))); }

std::u32string lowered(std::string_view text) {
  std::u32string all = letters(text);
  std::ranges::transform(all, all.begin(), toLower);
  return all;
}
