// The server tells the values of buffs as fractions, also those that count something.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

// Small enough to be added to; 0 for what is no number.
inline int32_t wholeNumber(double value) {
  constexpr double most = 1e9;
  return std::isnan(value) ? 0 : static_cast<int32_t>(std::clamp(value, -most, most));
}
