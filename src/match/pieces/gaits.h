// How a piece gets over a board. The names of its clips contain its gait, as do those of the clips that carry
// it.
#pragma once

#include <cstdint>
#include <string>

// "run_" or "walk_"
inline std::string gaitOver(int32_t blocks) {
  constexpr int32_t longestWalk = 8;
  return blocks > longestWalk ? "run_" : "walk_";
}

// How the names of the clips that carry it begin.
inline std::string carryingClips(int32_t blocks) { return "ingame_direction_" + gaitOver(blocks); }
