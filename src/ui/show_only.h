// Of several parts the one with this number is shown, counted from 0, and all others are hidden.
//
//   showOnly(stars_, goods->_star() - fewestStars);
#pragma once

#include <cstdint>

void showOnly(const auto& parts, int64_t index) {
  for (int64_t place = 0; const auto& part : parts) {
    part->setActive(place == index);
    ++place;
  }
}
