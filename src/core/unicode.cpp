#include "core/unicode.h"

#include <unicode/uchar.h>

#include "core/plain_text.h"

std::u32string letters(std::string_view text) {
  const std::string whole = data::repairedUtf8(text);
  std::u32string result;
  result.reserve(whole.size());
  for (size_t i = 0; i < whole.size();) {
    const auto lead = static_cast<uint8_t>(whole[i++]);
    const int more = lead < 0x80 ? 0 : lead < 0xE0 ? 1 : lead < 0xF0 ? 2 : 3;
    char32_t letter = more == 0 ? lead : lead & (0x3F >> more);
    for (int k = 0; k < more; ++k) letter = letter << 6 | (whole[i++] & 0x3F);
    result += letter;
  }
  return result;
}

std::string utf8(std::u32string_view letters) {
  std::string text;
  for (const char32_t letter : letters) {
    const int more = letter < 0x80 ? 0 : letter < 0x800 ? 1 : letter < 0x10000 ? 2 : 3;
    constexpr uint8_t leads[] = {0, 0xC0, 0xE0, 0xF0};
    text += static_cast<char>(leads[more] | letter >> 6 * more);
    for (int k = more - 1; k >= 0; --k) text += static_cast<char>(0x80 | (letter >> 6 * k & 0x3F));
  }
  return text;
}

bool isBlank(char32_t letter) {
  return letter == ' ' || (letter >= '\t' && letter <= '\r') || letter == 0x85 || letter == 0xA0 ||
         letter == 0x1680 || (letter >= 0x2000 && letter <= 0x200A) || letter == 0x2028 || letter == 0x2029 ||
         letter == 0x202F || letter == 0x205F || letter == 0x3000;
}

bool showsNothing(char32_t letter) {
  static constexpr std::pair<char32_t, char32_t> others[] = {
      {0, 0x1F},        {0x7F, 0x9F},       {0xAD, 0xAD},       {0x34F, 0x34F},
      {0x61C, 0x61C},   {0x115F, 0x1160},   {0x17B4, 0x17B5},   {0x180B, 0x180F},
      {0x200B, 0x200F}, {0x202A, 0x202E},   {0x2060, 0x206F},   {0x2800, 0x2800},
      {0x3164, 0x3164}, {0xFE00, 0xFE0F},   {0xFEFF, 0xFEFF},   {0xFFA0, 0xFFA0},
      {0xFFF0, 0xFFFB}, {0x1D173, 0x1D17A}, {0xE0000, 0xE0FFF}, {0xE000, 0xF8FF}};  // the game's own signs
  return isBlank(letter) || std::ranges::any_of(others, [letter](const auto& range) {
           return range.first <= letter && letter <= range.second;
         });
}

bool hasVisibleLetter(std::string_view text) { return !std::ranges::all_of(letters(text), showsNothing); }

char32_t toLower(char32_t letter) { return static_cast<char32_t>(u_tolower(static_cast<UChar32>(letter))); }

std::u32string lowered(std::string_view text) {
  std::u32string all = letters(text);
  std::ranges::transform(all, all.begin(), toLower);
  return all;
}
