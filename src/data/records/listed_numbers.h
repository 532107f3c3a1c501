// Short lists of numbers that files and web services write as one text.
#pragma once

#include <algorithm>
#include <array>

#include "engine/numbers.h"

namespace data {

// The numbers between commas, each at its place. 0 for what is missing or no number; more than `count` are not
// read.
template <size_t count>
std::array<int32_t, count> numbersBetweenCommas(std::string_view text) {
  std::array<int32_t, count> numbers{};
  const auto parts = engine::splitAt(text, ",");
  for (size_t i = 0; i < std::min(parts.size(), count); ++i)
    numbers[i] = engine::toNumber<int32_t>(parts[i]).value_or(0);
  return numbers;
}

}  // namespace data
