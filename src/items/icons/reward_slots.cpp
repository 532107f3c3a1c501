#include "items/icons/reward_slots.h"

#include "data/records/item_base.h"
#include "items/icons/alltype_icon.h"
#include "text/string_manager.h"

items::RewardSlots::RewardSlots(engine::Component* owner, const std::string& slots, const Slot& slot)
    : slot_(slot),
      places_(owner, slots),
      icons_(owner, slots + "/" + slot.icon),
      labels_(owner, slots + "/" + slot.label) {}

void items::RewardSlots::show(std::span<const REWARD_ITEM_INFO> rewards) const {
  for (size_t i = 0; i < places_.size(); ++i) {
    const bool isFilled = i < rewards.size() && rewards[i].reward_ItemType >= 1;
    places_[i]->setActive(isFilled);
    if (!isFilled) continue;
    const auto& [type, id, count, title, message] = rewards[i];
    if (slot_.isPicture)
      icons_[i]->get<widget::Texture>()->setPath(StringManager::GetTextureNameFromItemType(type, id));
    else
      ITEM_alltype_icon::at(*icons_[i]).Initialize(rewards[i]);
    labels_[i]->setText(slot_.isNamed ? strings().GetItemCountString(rewards[i], false)
                        : count > 0   ? strings().GetCountStringFromItemType(type, count)
                                      : "");
  }
}

void items::RewardSlots::show(std::span<const USER_MAIL_INFO> mails) const {
  for (size_t i = 0; i < places_.size(); ++i) {
    const bool isFilled = i < mails.size() && mails[i].seq > 0;
    places_[i]->setActive(isFilled);
    if (!isFilled) continue;
    const REWARD_ITEM_INFO reward = rewardOf(mails[i]);
    ITEM_alltype_icon::at(*icons_[i]).Initialize(reward);
    labels_[i]->setText(strings().GetItemCountString(reward, true));
  }
}

void items::RewardSlots::hide() const {
  for (const Part& place : places_) place->setActive(false);
}

void items::showReward(engine::Object& icon, widget::Label& label, const REWARD_ITEM_INFO& reward) {
  const bool isAny = reward.reward_ItemType > 0;
  icon.setActive(isAny);
  if (isAny) ITEM_alltype_icon::at(icon).Initialize(reward);
  label.setText(isAny ? strings().GetItemCountString(reward, true) : "");
}

REWARD_ITEM_INFO items::rewardOf(const USER_MAIL_INFO& mail) {
  return {mail.itemType, mail.iteminfo_ID, mail.itemValue, {}, {}};
}

REWARD_ITEM_INFO items::rewardOf(const ITEM_BASE& item) {
  return {item.itemType, item.itemInfoID, item.itemValue, {}, {}};
}

std::vector<REWARD_ITEM_INFO> items::rewardsOf(std::span<const ITEM_BASE> items) {
  std::vector<REWARD_ITEM_INFO> rewards;
  for (const ITEM_BASE& item : items) rewards.push_back(rewardOf(item));
  return rewards;
}
