// What the match asks of a map's scenery.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

// Traits (match/core/theme_trait.h).
struct BackgroundLook {
  const char *opening = nullptr, *idle = nullptr;  // clips of the background
  bool reachesOverTheScreen = false;               // the screen's own "BackgroundOnUI" is shown
};
struct MapMusic {
  std::vector<std::string> tracks = {};  // in place of those of the map's skin; the first one begins
  bool changesWithTheMatch = false;      // the theme changes the track; else the second one follows the first
};
struct SuperPlayLook {
  const char* effect = nullptr;  // over the whole board, when somebody may choose where to go
};

// The clip of a raid's background once the boss has appeared.
constexpr const char* raidBackground = "ingame_7th_B_idle";

// Moments.
struct BubbleIsBlown {  // the background blows it towards that block, and the block's buff waits for it
  int32_t blockId;
};
struct ConcertIs {
  enum Stage { ready, live } stage;
};
