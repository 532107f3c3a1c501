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
  int32_t firstDice = -1;   // listed first, because a tutorial is about it; -1: none
  bool isAbleHole = false;  // the list has only dice whose next socket can be opened
  bool isHoleChosen = false;
  // Such dice can't go into the chosen socket, and are listed last.
  std::function<bool(const ITEM_DICE&)> overlaps = {};
};
void sort(List& list, const Order& order);  // dice that are alike keep their order

Saved<int32_t> savedSortState(DICE_STATE tab, bool isHoleChosen);

}  // namespace dice
