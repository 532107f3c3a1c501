// The small stars of characters and equipment.
#pragma once

#include <array>

#include "items/icons/item_parts.h"

namespace items {

// The first grades, from 0 on, have a colour each; the others share one.
inline std::string smallStar(int32_t grade) {
  constexpr std::array colors{"bronze", "blue", "purple", "gold"};
  const bool hasColor = grade >= 0 && grade < std::ssize(colors);
  return starTexture(std::string("common_icon_star_") + (hasColor ? colors[grade] : "6"));
}

// Of equipment on trial.
inline std::string trialStar() { return starTexture("common_icon_star_6_term"); }

}  // namespace items
