// When a theme's music changes to its third track, which goes with the end of a match.
#pragma once

#include <cstdint>
#include <vector>

struct MusicTurns {
  static constexpr int32_t lateCycles = 15;
  std::vector<int32_t> thirdTrackAt = {lateCycles};  // rounds left
  bool resumesThirdTrack = true;                     // when a late match is shown anew
};
