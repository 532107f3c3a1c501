// One of the rewards that a popup offers: its icon, how many there are, and what it is.
#pragma once

#include "items/icons/item_parts.h"

struct REWARD_ITEM_INFO;

class RewardPanel {
 public:
  RewardPanel(engine::Component* owner, const std::string& path);  // "reward_1" and so on
  void show(const REWARD_ITEM_INFO& reward) const;

 private:
  items::Part icon_;
  Bound<widget::Label> count_, name_;
};
