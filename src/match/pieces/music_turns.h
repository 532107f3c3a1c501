// When a theme's music changes to its third track, which goes with the end of a match.
#pragma once

#include <cstdint>
#include <vector>

struct MusicTurns {
  static constexpr int32_t lateCycles = 15;          // rounds left
  std::vector<int32_t> thirdTrackAt = {lateCycles};  // likewise
  bool resumesThirdTrack = true;  // in a match that is shown anew with at most `lateCycles` left
};
