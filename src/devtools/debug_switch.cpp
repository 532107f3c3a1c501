#include "devtools/debug_switch.h"

#include <stdexcept>

#include "core/debug_console.h"
#include "devtools/overlays.h"
#include "engine/switches.h"
#include "engine/text_parts.h"

std::vector<std::string> devtools::takeDebugSwitch(std::vector<std::string>& words) {
  std::vector<std::string> overlays;
  bool cheats = false;
  const std::string list = engine::takeValue(words, "--debug", "names, such as fps,clock").value_or("");
  for (const std::string_view name : engine::filledParts(list, ",")) {
    if (name == "cheats")
      cheats = true;
    else if (name == "products")
      DebugConsole::_isDebugShop = true;
    else if (name == "links")
      DebugConsole::_isDebugEndingPopup = true;
    else if (isOverlay(name))
      overlays.emplace_back(name);
    else
      throw std::invalid_argument("--debug knows " + overlayNames() + ", products, links and cheats, not " +
                                  std::string(name));
  }
  DebugConsole::SetIngameCheat(cheats);
  return overlays;
}
