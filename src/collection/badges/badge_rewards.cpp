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
#include "ui/replies.h"

namespace {

class BadgeReward : public engine::Component {
 public:
  void Create(const BADGE_REWARD_INFO& row) {
    _badgeRewardInfo = &row;
    auto& icon = ITEM_alltype_icon::at(*_goItem);
    icon.Initialize(row.rewardInfo);
    _countML->setText(StringManager::Instance().GetCountStringFromItemType(
        row.rewardInfo.reward_ItemType, row.rewardInfo.reward_iteminfo_value));
    const bool canTake = badges().CanReceive(row.reward_index);
    _canReceiveGo->setActive(canTake);
    _goStamp->setActive(badges().IsCompleteReward(row.reward_index));
    if (canTake) icon.SetOnClick([index = row.reward_index] { NetworkProcess::Send_CG_BADGE_REWARD(index); });
  }
  void PlayStamp() {
    ITEM_alltype_icon::at(*_goItem).Initialize_OnClick();
    _canReceiveGo->setActive(false), _goStamp->setActive(true);
    if (const auto player = _goStamp->get<engine::ClipPlayer>()) player->stop(), player->play("ico_stamp_in");
  }
  bool isFor(int32_t index) const { return _badgeRewardInfo && _badgeRewardInfo->reward_index == index; }

 private:
  const BADGE_REWARD_INFO* _badgeRewardInfo = nullptr;
  items::Part _goItem{this, "item/PI_Icon"}, _goStamp{this, "ico_stamp"},
      _canReceiveGo{this, "eff_reward_icon"};
  Bound<widget::Label> _countML{this, "count/label"};
};
const TemplateClass<BadgeReward> slot{"BadgeReward", "BADGE_REWARD_SLOT"};

class POPUP_common_popup_badge_reward : public POPUP_Base {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Accept(); });
    const auto& rows = DataManager::get()._badgeRewardInfoList;
    if (std::ssize(rows) > int(_rewards.size()))
      engine::logError("The list of badge rewards has too few places");
    for (size_t i = 0; i < _rewards.size(); ++i) {
      _rewards[i]->setActive(int64_t(i) < std::ssize(rows));
      if (int64_t(i) < std::ssize(rows)) _rewards[i]->getOrAdd<BadgeReward>().Create(rows[i]);
    }
    on<P_GC_BADGE_REWARD>(*this, [this](const P_GC_BADGE_REWARD& reply) {
      open({.popupType = PopupType::BADGE_GACHA_RESULT,
            .arg = BadgeResultArg{BadgeResultArg::Reward, reply.reward_index},
            .endAniOkAction = [this, index = reply.reward_index] { stamp(index); }});
    });
  }

 private:
  void stamp(int32_t index) {
    for (const auto& place : _rewards)
      if (const auto reward = place->get<BadgeReward>(); reward && reward->isFor(index)) reward->PlayStamp();
    NetworkProcess::Send_CG_USER_MAIL_LIST();
  }

  BoundList<engine::Object> _rewards{this, "reward_{1..5}"};
};
const Popup<POPUP_common_popup_badge_reward> popup{"POPUP_common_popup_badge_reward"};

}  // namespace
