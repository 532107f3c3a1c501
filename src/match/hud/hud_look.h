// What the players' panels and the server's notices show of a theme.
#pragma once

#include <string_view>

struct HudLook {
  bool countsCharms = false;
  std::string_view gradeCounter = {};  // the part of a player's panel that shows their grade on this map
  const char* stakesTitle = nullptr;   // a key, in place of "stakes"
  bool hasToast = false;  // of its own, for the texts that the server sends with the number of its map
};
