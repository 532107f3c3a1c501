// The argument of the popup ABILITY_CONDITIONS_POPUP_BOOK, where the player ticks abilities to filter the
// titles.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <vector>

struct AbilityFilterArg {
  // The value of the first row, which ticks all others, and of unused rows.
  static constexpr int32_t all = -9999, spareRow = -1;
  using Marks = std::vector<std::pair<int32_t, bool>>;  // of every row, `all` first

  std::map<int32_t, bool> AbilityToggleState = {};  // empty: everything is ticked
  std::function<void(const Marks&)> OnConfirmCallback = {};
};
