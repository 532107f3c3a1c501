/*
 * Takes known switches out of a command line's words, so that what remains is what nobody has
 * asked for yet.
 */
#include "engine/switches.h"

#include <stdexcept>

// Removes every repetition as well, unlike `takeValue`, which takes the first pair only.
bool engine::takeSwitch(std::vector<std::string>& words, std::string_view name) {
  return std::erase(words, name) != 0;
}

std::optional<std::string> engine::takeValue(std::vector<std::string>& words, std::string_view name,
                                             std::string_view needed) {
  const auto found = std::ranges::find(words, name);
  if (found == words.end()) return {};
  // A word that begins with a dash counts as the next switch, so "-5" cannot be a value.
  if (found + 1 == words.end() || found[1].empty() || found[1].starts_with('-'))
    throw std::invalid_argument(std::string(name) + " needs " + std::string(needed));
  std::string value = std::move(found[1]);
  words.erase(found, found + 2);
  return value;
}
