#include "society/rankings/reward_slots.h"

#include "text/string_manager.h"

RewardSlots::RewardSlots(engine::Component* owner, const std::string& slots, const std::string& icon,
                         const std::string& count, std::string_view grid)
    : slots_{owner, slots},
      icons_{owner, slots + "/" + icon},
      counts_{owner, slots + "/" + count},
      grid_{owner, grid} {}

bool RewardSlots::show(std::span<const REWARD_ITEM_INFO> rewards) const {
  bool hasAny = false;
  for (size_t i = 0; i < slots_.size(); ++i) {
    const bool isThere =
        i < rewards.size() && rewards[i].reward_ItemType > 0 && rewards[i].reward_iteminfoID >= 0;
    slots_[i]->setActive(isThere);
    hasAny |= isThere;
    if (!isThere) continue;
    ITEM_alltype_icon::at(*icons_[i]).Initialize(rewards[i]);
    counts_[i]->setText(
        strings().GetCountStringFromItemType(rewards[i].reward_ItemType, rewards[i].reward_iteminfo_value));
  }
  grid_->reposition();
  return hasAny;
}
