// Cutting texts.
#pragma once

#include <string_view>
#include <vector>

namespace engine {

// The text without the blanks and line ends around it.
constexpr std::string_view trimmed(std::string_view text) {
  constexpr std::string_view blanks = " \t\n\v\f\r";
  const size_t first = text.find_first_not_of(blanks);
  if (first == text.npos) return {};
  return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

// What stands between any of these letters, empty parts too: "1;;x" has three. A letter at the end adds none.
std::vector<std::string_view> splitAt(std::string_view text, std::string_view letters);

// What stands between the separators, each of which is the whole word. Empty parts are left out.
std::vector<std::string_view> filledParts(std::string_view text, std::string_view separator);

}  // namespace engine
