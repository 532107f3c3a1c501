#include "collection/badges/badge_reward_button.h"

#include "collection/badges/badge_args.h"
#include "data/records/rows_membership.h"
#include "engine/clip.h"
#include "items/icons/alltype_icon.h"
#include "items/owned/badges.h"
#include "net/messages/badges.h"
#include "text/string_manager.h"
#include "ui/popup_types.h"

void BadgeRewardButton::show(const BADGE_REWARD_INFO& row) const {
  const REWARD_ITEM_INFO& reward = row.rewardInfo;
  const int32_t index = row.reward_index;
  const bool canTake = badges().CanReceive(index);
  auto& icon = ITEM_alltype_icon::at(*icon_);
  icon.Initialize(reward);
  icon.Initialize_OnClick();
  if (canTake) icon.SetOnClick([index] { NetworkProcess::Send_CG_BADGE_REWARD(index); });
  count_->setText(strings().GetCountStringFromItemType(reward.reward_ItemType, reward.reward_iteminfo_value));
  dueMark_->setActive(canTake);
  stamp_->setActive(badges().IsCompleteReward(index));
}

void BadgeRewardButton::playStamp() const {
  ITEM_alltype_icon::at(*icon_).Initialize_OnClick();
  dueMark_->setActive(false);
  stamp_->setActive(true);
  if (const auto player = stamp_->get<engine::ClipPlayer>()) player->replay("ico_stamp_in");
}

PopupInfo takenReward(int32_t rewardIndex, std::function<void()> stamp) {
  return {.popupType = PopupType::BADGE_GACHA_RESULT,
          .arg = BadgeResultArg{BadgeResultArg::Reward, rewardIndex},
          .endAniOkAction = std::move(stamp)};
}
