// Everything that the collection pays, side by side.
#include "collection/badges/badge_args.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "engine/log.h"
#include "items/icons/alltype_icon.h"
#include "items/owned/badges.h"
#include "items/owned/mailbox.h"
#include "net/messages/badges.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "ui/replies.h"

namespace {

class BadgeReward : public engine::Component {
 public:
  void Create(const BADGE_REWARD_INFO& row) {
    badgeRewardInfo_ = &row;
    auto& icon = ITEM_alltype_icon::at(*goItem_);
    icon.Initialize(row.rewardInfo);
    countML_->setText(StringManager::Instance().GetCountStringFromItemType(
        row.rewardInfo.reward_ItemType, row.rewardInfo.reward_iteminfo_value));
    const bool canTake = badges().CanReceive(row.reward_index);
    canReceiveGo_->setActive(canTake);
    goStamp_->setActive(badges().IsCompleteReward(row.reward_index));
    if (canTake) icon.SetOnClick([index = row.reward_index] { NetworkProcess::Send_CG_BADGE_REWARD(index); });
  }
  void PlayStamp() {
    ITEM_alltype_icon::at(*goItem_).Initialize_OnClick();
    canReceiveGo_->setActive(false), goStamp_->setActive(true);
    if (const auto player = goStamp_->get<engine::ClipPlayer>()) {
      player->stop();
      player->play("ico_stamp_in");
    }
  }
  bool isFor(int32_t index) const { return badgeRewardInfo_ && badgeRewardInfo_->reward_index == index; }

 private:
  const BADGE_REWARD_INFO* badgeRewardInfo_ = nullptr;
  items::Part goItem_{this, "item/PI_Icon"}, goStamp_{this, "ico_stamp"},
      canReceiveGo_{this, "eff_reward_icon"};
  Bound<widget::Label> countML_{this, "count/label"};
};
const TemplateClass<BadgeReward> slot{"BadgeReward", "BADGE_REWARD_SLOT"};

class POPUP_common_popup_badge_reward : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Accept(); });
    const auto& rows = DataManager::get()._badgeRewardInfoList;
    if (std::ssize(rows) > int(rewards_.size()))
      engine::logError("The list of badge rewards has too few places");
    for (size_t i = 0; i < rewards_.size(); ++i) {
      rewards_[i]->setActive(int64_t(i) < std::ssize(rows));
      if (int64_t(i) < std::ssize(rows)) rewards_[i]->getOrAdd<BadgeReward>().Create(rows[i]);
    }
    on<P_GC_BADGE_REWARD>(*this, [this](const P_GC_BADGE_REWARD& reply) {
      open({.popupType = PopupType::BADGE_GACHA_RESULT,
            .arg = BadgeResultArg{BadgeResultArg::Reward, reply.reward_index},
            .endAniOkAction = [this, index = reply.reward_index] { stamp(index); }});
    });
  }

 private:
  void stamp(int32_t index) {
    for (const auto& place : rewards_)
      if (const auto reward = place->get<BadgeReward>(); reward && reward->isFor(index)) reward->PlayStamp();
    NetworkProcess::Send_CG_USER_MAIL_LIST();
  }

  BoundList<engine::Object> rewards_{this, "reward_{1..5}"};
};
const Popup<POPUP_common_popup_badge_reward> popup{"POPUP_common_popup_badge_reward"};

}  // namespace
