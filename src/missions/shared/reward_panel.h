// How missions show their rewards.
#pragma once

#include "items/icons/item_parts.h"

struct REWARD_ITEM_INFO;

// One of the rewards that a popup offers: its icon, how many there are, and what it is.
class RewardPanel {
 public:
  RewardPanel(engine::Component* owner, const std::string& path);  // "reward_1" and so on
  void show(const REWARD_ITEM_INFO& reward) const;

 private:
  items::Part icon_;
  Bound<widget::Label> count_, name_;
};

void playStamp(engine::Object& mark);  // shows the mark of a taken reward, and plays its clip "ico_stamp_in"

// Sparks where a reward is claimed. They are made in `layer`, and go by themselves.
void playClaimEffect(engine::Object& layer, engine::Vec3 worldPosition);
