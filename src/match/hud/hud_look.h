// A theme's traits: what the panels show of it, and when its music changes.
#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

struct HudLook {
  bool countsCharms = false;
  std::string_view gradeCounter = {};  // the part of a player's panel that shows their grade on this map
  const char* stakesTitle = nullptr;   // a key, in place of "stakes"
};

struct MusicTurns {
  static constexpr int32_t lateCycles = 15;
  std::vector<int32_t> thirdTrackAt = {lateCycles};  // rounds left
  bool resumesThirdTrack = true;                     // when a late match is shown anew
};
