// What a match costs of the league points: never more than the player has.
#pragma once

#include <algorithm>
#include <cstdint>

// `change` is as the server tells it: below 0 for a loss. Below 0 itself where points were won.
inline int64_t lostPoints(int64_t before, int64_t change) {
  return std::min(before, -std::max(change, -INT64_MAX));  // the lowest number has no opposite
}
