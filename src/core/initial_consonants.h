// Koreans search by the first consonant of each syllable: ㄱㅅ finds 검색.
#pragma once

#include <string>
#include <string_view>

namespace util {

// The expression (core/pattern.h) for the initial consonants in `word`; empty when it has none.
std::string GetPattern(std::string_view word);

}  // namespace util
