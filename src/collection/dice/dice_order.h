// The order of the dice screen's list, and how each tab remembers it.
#pragma once

#include <functional>
#include <vector>

#include "core/saved.h"

struct ITEM_DICE;

enum class DICE_STATE { NONE, EQUIP, ENCHANT, SELL, HOLE };

namespace dice {

using List = std::vector<const ITEM_DICE*>;

struct Order {
  DICE_STATE tab = DICE_STATE::NONE;
  int32_t sortState = 0;    // a UIDefine::SORT_STATE
  int32_t firstDice = -1;   // the one that a tutorial is about
  bool isAbleHole = false;  // only those are listed whose next socket can be opened
  bool isHoleChosen = false;
  std::function<bool(const ITEM_DICE&)> overlaps = {};  // dice that can't go into the chosen socket come last
};
void sort(List& list, const Order& order);  // dice that are alike keep their order

Saved<int32_t> savedSortState(DICE_STATE tab, bool isHoleChosen);

}  // namespace dice
