// The prizes of a rank side by side. Slots that are left over are hidden, and the grid closes up.
//
//   PrizeRow prizes{this, "reward/reward{0..4}", "item", "Label", "reward"};
//   prizes.show(arg().rewardItem);
#pragma once

#include "data/records/item_base.h"
#include "items/icons/reward_slots.h"
#include "widgets/grid.h"

class PrizeRow {
 public:
  // `icon` and `count` lie below each slot.
  PrizeRow(engine::Component* owner, const std::string& slots, const char* icon, const char* count,
           std::string_view grid)
      : slots_(owner, slots, {.icon = icon, .label = count}), grid_(owner, grid) {}
  bool show(std::span<const REWARD_ITEM_INFO> prizes) const;  // false: there are none

 private:
  items::RewardSlots slots_;
  Bound<widget::Grid> grid_;
};
