// Cuts texts into parts.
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

// "btn_ok" of "Prefab/popup/btn_ok".
constexpr std::string_view lastPart(std::string_view path) { return path.substr(path.rfind('/') + 1); }

// The parts between these letters, empty ones too: "1;;x" has three. A letter at the end adds no part.
std::vector<std::string_view> splitAt(std::string_view text, std::string_view letters);

// The parts of the text between the separators, without the empty ones. A separator is the whole word.
std::vector<std::string_view> filledParts(std::string_view text, std::string_view separator);

}  // namespace engine
