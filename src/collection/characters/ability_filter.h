// What the popup ABILITY_CONDITIONS_POPUP_BOOK is told: it lets the player tick the abilities of titles.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <vector>

struct AbilityFilterArg {
  // What stands for an ability's type in the first row, and in rows that have none.
  static constexpr int32_t all = -9999, spareRow = -1;
  using Marks = std::vector<std::pair<int32_t, bool>>;  // of every row, `all` first

  std::map<int32_t, bool> AbilityToggleState = {};  // empty: everything is ticked
  std::function<void(const Marks&)> OnConfirmCallback = {};
};
