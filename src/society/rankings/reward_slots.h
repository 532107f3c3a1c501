// Up to five prizes side by side. Those that are not there are hidden, and the grid closes up.
//
//   RewardSlots prizes{this, "reward/reward{0..4}", "item", "Label", "reward"};
//   prizes.show(arg().rewardItem);
#pragma once

#include "data/records/item_base.h"
#include "items/icons/alltype_icon.h"
#include "widgets/grid.h"

class RewardSlots {
 public:
  // `icon` and `count` lie below each slot.
  RewardSlots(engine::Component* owner, const std::string& slots, const std::string& icon,
              const std::string& count, std::string_view grid);
  bool show(std::span<const REWARD_ITEM_INFO> rewards) const;  // false: there are none

 private:
  BoundList<engine::Object> slots_, icons_;
  BoundList<widget::Label> counts_;
  Bound<widget::Grid> grid_;
};
