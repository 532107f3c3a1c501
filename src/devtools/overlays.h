// Small readings over everything that the game shows.
#pragma once

#include <string_view>

namespace devtools {

// "fps": pictures a second. "memory": what the program uses. "clock": the game server's time, which all
// schedules compare with, and buttons that move it. It stays through all scenes. False: there is none of
// that name.
bool showOverlay(std::string_view name);
bool hasOverlay(std::string_view name);

}  // namespace devtools
