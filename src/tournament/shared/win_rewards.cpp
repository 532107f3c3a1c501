#include "tournament/shared/win_rewards.h"

#include "data/records/item_base.h"
#include "text/string_manager.h"

void WinRewardsPopup::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack();
  items::onTap(*goButtonLeft_, *this, [this] { show(wins_ - 1); });
  items::onTap(*goButtonRight_, *this, [this] { show(wins_ + 1); });
  show(mostWins());
}

void WinRewardsPopup::show(int32_t wins) {
  const int32_t most = mostWins();
  if (most < 0) return;
  wins_ = std::clamp(wins, 0, most);
  lblWinCount_->setText(title(wins_));
  const std::vector<REWARD_ITEM_INFO> rewards = this->rewards(wins_);
  slots_.show(rewards);
  for (size_t i = 0; i < std::min(rewards.size(), names_.size()); ++i) {
    const REWARD_ITEM_INFO& reward = rewards[i];
    if (reward.reward_ItemType > 0)
      names_[i]->setText(strings().GetItemTypeString(reward.reward_ItemType, reward.reward_iteminfoID));
  }
  goButtonLeft_->setActive(wins_ > 0);
  goButtonRight_->setActive(wins_ < most);
}
