#include "modes/war/prizes.h"

#include "items/icons/alltype_icon.h"
#include "text/string_manager.h"

void war::Prizes::show(const std::vector<REWARD_ITEM_INFO>& rewards) const {
  for (size_t i = 0; i < slots_.size(); ++i) {
    const bool isThere = i < rewards.size() && rewards[i].reward_iteminfoID >= 0;
    slots_[i]->setActive(isThere);
    if (!isThere) continue;
    ITEM_alltype_icon::at(*icons_[i]).Initialize(rewards[i]);
    counts_[i]->setText(
        strings().GetCountStringFromItemType(rewards[i].reward_ItemType, rewards[i].reward_iteminfo_value));
  }
  grid_->reposition();
}
