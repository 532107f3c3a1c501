// Levels that are reached by experience.
#pragma once

#include <algorithm>
#include <cstdint>

namespace data {

// Row k tells where level k + 1 begins. Who has less than the first level needs is at level 1.
int32_t reachedLevel(const auto& levels, int64_t exp) {
  const auto next = std::ranges::find_if(levels, [=](const auto& level) { return exp < level.limitExp; });
  return std::max(1, static_cast<int32_t>(next - levels.begin()));
}

}  // namespace data
