#pragma once

#include <array>
#include <cstddef>
#include <string_view>

namespace data {

// The files "Data/<name>.bytes" that hold rows of one layout and nothing else. A name may be a pattern:
// "Dice_Reward_{0}".
struct Table {
  constexpr Table(size_t rowSize, auto... names) : rowSize(rowSize), names{names...} {}

  size_t rowSize;                         // in bytes; 0 when rows differ in length
  std::array<std::string_view, 7> names;  // the rest is empty

  constexpr std::string_view name() const { return names[0]; }
};

}  // namespace data
