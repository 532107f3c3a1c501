#include "core/initial_consonants.h"

#include "core/unicode.h"

std::string util::GetPattern(std::string_view word) {
  // Unicode has the syllables of each consonant in one block, in this order.
  constexpr std::u32string_view consonants = U"ㄱㄲㄴㄷㄸㄹㅁㅂㅃㅅㅆㅇㅈㅉㅊㅋㅌㅍㅎ";
  constexpr char32_t firstSyllable = U'가';
  constexpr char32_t blockSize = 21 * 28;  // the number of vowels times that of endings
  std::u32string pattern;
  for (const char32_t letter : letters(word)) {
    const size_t block = consonants.find(letter);
    if (block == consonants.npos) continue;
    const char32_t first = firstSyllable + static_cast<char32_t>(block) * blockSize;
    pattern += {U'[', first, U'-', first + blockSize - 1, U']'};
  }
  return utf8(pattern);
}
