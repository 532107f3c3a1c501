// Rewards side by side, one in each slot of a template. Slots that are left over are hidden.
//
//   items::RewardSlots contents_{this, "Grid/slot_{1..6}"};
//   contents_.show(package->rewardItemInfo);
#pragma once

#include "items/icons/item_parts.h"

struct ITEM_BASE;
struct REWARD_ITEM_INFO;
struct USER_MAIL_INFO;

namespace items {

class RewardSlots {
 public:
  struct Slot {
    const char *icon = "PI", *label = "Label";  // paths below the slot
    bool isPicture = false;                     // the icon is a plain texture
    bool isNamed = false;                       // the label tells what it is, and not only how much
  };
  RewardSlots(engine::Component* owner, const std::string& slots, const Slot& slot);
  RewardSlots(engine::Component* owner, const std::string& slots) : RewardSlots(owner, slots, {}) {}

  void show(std::span<const REWARD_ITEM_INFO> rewards) const;
  void show(std::span<const USER_MAIL_INFO> mails) const;  // always as icons with names
  void hide() const;

 private:
  Slot slot_;
  BoundList<engine::Object> places_, icons_;
  BoundList<widget::Label> labels_;
};

// That of a list's row; nothing if it is of no type, in place of what the row has shown before.
void showReward(engine::Object& icon, widget::Label& label, const REWARD_ITEM_INFO& reward);

// Without texts.
REWARD_ITEM_INFO rewardOf(const USER_MAIL_INFO& mail);
REWARD_ITEM_INFO rewardOf(const ITEM_BASE& item);
// Turns plain items into rewards, for messages that tell their rewards like this.
std::vector<REWARD_ITEM_INFO> rewardsOf(std::span<const ITEM_BASE> items);

}  // namespace items
