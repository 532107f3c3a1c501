// "--debug fps,cheats": what a start shows to developers. Without it a player's game is as it should be.
#pragma once

#include <string>
#include <vector>

namespace devtools {

// Takes the switch out of the words, sets what it names, and returns the overlays among them. Throws
// std::invalid_argument with a text for the user.
std::vector<std::string> takeDebugSwitch(std::vector<std::string>& words);

}  // namespace devtools
