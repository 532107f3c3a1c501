// The switches of a command line.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Takes the switch out of the words, and tells whether it was there.
bool takeSwitch(std::vector<std::string>& words, std::string_view name);

// Takes the switch and the word behind it. Throws std::invalid_argument with "NAME needs NEEDED" when there
// is none.
std::optional<std::string> takeValue(std::vector<std::string>& words, std::string_view name,
                                     std::string_view needed);

}  // namespace engine
