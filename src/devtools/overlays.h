// Small readings over everything that the game shows.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace devtools {

// "fps": pictures a second. "memory": what the program uses. "clock": the game server's time, which all
// schedules compare with, and buttons that move it.
bool isOverlay(std::string_view name);
std::string overlayNames();                         // "clock, fps, memory"
void showOverlays(std::vector<std::string> names);  // from the end of the download on, in all scenes

}  // namespace devtools
