/*
 * Changes A to Z byte by byte, so that other UTF-8 characters and the length of a text stay as
 * they are.
 */
#include "engine/letter_case.h"

namespace engine {

namespace {
char lower(char letter) { return letter >= 'A' && letter <= 'Z' ? letter - 'A' + 'a' : letter; }
}  // namespace

std::string lowerCase(std::string_view text) {
  std::string result(text);
  std::ranges::transform(result, result.begin(), lower);
  return result;
}

bool sameButForCase(std::string_view a, std::string_view b) {
  return std::ranges::equal(a, b, {}, lower, lower);
}

}  // namespace engine
