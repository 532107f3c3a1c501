// Texts letter by letter.
#pragma once

#include <string>
#include <string_view>

// What is no UTF-8 becomes U+FFFD.
std::u32string letters(std::string_view text);
std::string utf8(std::u32string_view letters);

bool isBlank(char32_t letter);
bool showsNothing(char32_t letter);  // blanks, and all that fonts draw as nothing
bool hasVisibleLetter(std::string_view text);
char32_t toLower(char32_t letter);
std::u32string lowered(std::string_view text);
