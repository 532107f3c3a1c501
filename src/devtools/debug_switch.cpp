#include "devtools/debug_switch.h"

#include <sstream>
#include <stdexcept>

#include "core/debug_console.h"
#include "devtools/overlays.h"

std::vector<std::string> devtools::takeDebugSwitch(std::vector<std::string>& words) {
  std::vector<std::string> overlays;
  std::string names;
  bool cheats = false;
  if (const auto found = std::ranges::find(words, "--debug"); found != words.end()) {
    if (found + 1 == words.end() || found[1].starts_with("--"))
      throw std::invalid_argument("--debug needs names, such as fps,clock");
    names = found[1];
    words.erase(found, found + 2);
  }
  std::istringstream list(names);
  for (std::string name; std::getline(list, name, ',');) {
    if (name == "cheats")
      cheats = true;
    else if (name == "products")
      DebugConsole::_isDebugShop = true;
    else if (name == "links")
      DebugConsole::_isDebugEndingPopup = true;
    else if (isOverlay(name))
      overlays.push_back(name);
    else
      throw std::invalid_argument("--debug knows fps, memory, clock, products, links and cheats, not " +
                                  name);
  }
  DebugConsole::SetIngameCheat(cheats);
  return overlays;
}
