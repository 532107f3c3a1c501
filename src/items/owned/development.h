// What the player has made of an item. Whatever uses up copies takes the least developed ones first, and says
// beforehand when an improved one goes.
//
//   std::ranges::stable_sort(copies, {}, [](const auto& card) { return developmentOf(card->UserItemSkill()); });
#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <functional>
#include <string>

#include "data/records/user_items.h"

struct Development {
  std::array<int64_t, 4> improvements{};  // the dearest first
  int64_t exp = 0;                        // many materials have to have some, so it is no improvement
  auto operator<=>(const Development&) const = default;
  bool isImproved() const {
    return std::ranges::any_of(improvements, [](int64_t value) { return value > 0; });
  }
};
Development developmentOf(const USER_ITEM_SKILL& card);
Development developmentOf(const USER_ITEM_GOODS& goods);
Development developmentOf(const USER_ITEM_CHARACTER& character);

// Of items that are held by pointers, some of which may be null.
template <class Items, class RecordOf>
bool anyImproved(const Items& items, RecordOf recordOf) {
  return std::ranges::any_of(items, [&](const auto& item) {
    return item && developmentOf(std::invoke(recordOf, *item)).isImproved();
  });
}

namespace util {
// The question whether to use up or sell some items, and whether improved ones are among them.
std::string askToGiveUp(std::string question, bool areImproved,
                        std::string_view warning = "improved_among_them");
}  // namespace util
