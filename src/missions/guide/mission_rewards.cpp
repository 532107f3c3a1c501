// A mission's reward: how it is claimed, and what tells that it was paid.
#include "data/records/define.h"
#include "data/records/rows_ads.h"
#include "items/icons/alltype_icon.h"
#include "missions/guide/week_reward_arg.h"
#include "missions/shared/mission_reward_alert.h"
#include "missions/shared/reward_panel.h"
#include "net/messages/adverts.h"
#include "net/messages/missions.h"
#include "session/ads_manager.h"
#include "session/advert_button.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"

namespace {

constexpr auto advert = ADVERTISING_TYPE::AD_MISSION_WEEK_REWARD_CHANGE;

class POPUP_common_popup_weekly_mission_ad_reward : public PopupWith<WeekRewardArg> {
 public:
  void OnInitialized() override;

 private:
  engine::Routine OnClick_NoAds();
  void OnClick_Ads();
  void ShowResultPopup(const REWARD_ITEM_INFO& advertReward = {});

  RewardPanel plain_{this, "reward_1"}, mission_{this, "reward_2"}, advert_{this, "reward_3"};
  Bound<engine::Object> btnRecvGo_{this, "btn_ok"}, btnRecvOffGo_{this, "btn_ok/off"},
      btnAdPlusOffGo_{this, "btn_ad_Plus/off"};
  AdvertButton btnAdPlus_{this, "btn_ad_Plus"};
  bool isClaiming_ = false;
};
const Popup<POPUP_common_popup_weekly_mission_ad_reward> claim{"POPUP_common_popup_weekly_mission_ad_reward"};
using Claim = POPUP_common_popup_weekly_mission_ad_reward;

void Claim::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(PopupInfo::EVENT_TYPE::OK); });
  btnAdPlus_.refresh();
  if (!arg().missionInfo) return;
  if (arg().adsInfo) advert_.show(arg().adsInfo->rewardAdsItemInfo);
  plain_.show(arg().missionInfo->reward);
  mission_.show(arg().missionInfo->reward);
  const bool canClaim = arg().CanReward || missionManager().CanReceive(*arg().missionInfo);
  btnRecvOffGo_->setActive(!canClaim);
  btnAdPlusOffGo_->setActive(!canClaim);
  items::setTouchable(*btnRecvGo_, canClaim);
  items::setTouchable(*btnAdPlus_, canClaim);
  items::onTap(*btnRecvGo_, *this, [this] {
    if (!isClaiming_) start(OnClick_NoAds());
  });
  btnAdPlus_.onTap([this] {
    if (!isClaiming_) OnClick_Ads();
  });
}

engine::Routine Claim::OnClick_NoAds() {
  isClaiming_ = true;
  if (co_await NetworkProcess::claimMission(arg().missionInfo->key()))
    ShowResultPopup();
  else
    isClaiming_ = false;
}

void Claim::OnClick_Ads() {
  AdsManager::watch(
      *this, advert,
      [this](const auto&) {
        ShowResultPopup(arg().adsInfo ? arg().adsInfo->rewardAdsItemInfo : REWARD_ITEM_INFO());
      },
      int32_t(arg().missionInfo->mission_seq));
}

// The mission's own popup follows the missions, and shows the next one by itself.
void Claim::ShowResultPopup(const REWARD_ITEM_INFO& advertReward) {
  PopupManager::ShowPopupEx(
      {.popupType = PopupType::MISSION_REWARD_ALERT,
       .arg = MissionRewardAlertArg{.reward = arg().missionInfo->reward, .advertReward = advertReward}});
  Close(PopupInfo::EVENT_TYPE::OK);
}

// --- a reward was paid

class POPUP_mission_popup_reward_alert : public PopupWith<MissionRewardAlertArg> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    const auto leave = [this] {
      const engine::Ref<POPUP_mission_popup_reward_alert> self = this;
      if (const auto action = std::exchange(_PopupInfo.okAction, {})) action();
      if (self) Close();
    };
    InitBack(leave, "btn_ok");
    ITEM_alltype_icon::at(*item_).Initialize(arg().reward);
    std::string gain = strings().GetItemCountString(arg().reward, false);
    const REWARD_ITEM_INFO& more = arg().advertReward;
    second_->setActive(more.reward_ItemType > 0);
    if (second_->active()) {
      const engine::Vec3 place = second_->position();
      item_->setPosition({-place.x, place.y, place.z});
      ITEM_alltype_icon::at(*second_).Initialize(more);
      gain += " + " + strings().GetItemCountString(more, false);
    }
    lblCount_->setText(gain);
    goMailBoxMessage_->setActive(!arg()._isGuideMission);
  }

 private:
  Bound<engine::Object> item_{this, "PI_ITEM"}, second_{this, "PI_ITEM_2"}, goMailBoxMessage_{this, "Label"};
  Bound<widget::Label> lblCount_{this, "Label_reward"};
};
const Popup<POPUP_mission_popup_reward_alert> alert{"POPUP_mission_popup_reward_alert"};

class POPUP_popup_weekly_mission_reward_alert : public PopupWith<MissionManager::Mission> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); }, "btn_ok");
    if (!arg()) return;
    const bool isOfPeriod = arg()->mission_type == Define::USER_MISSION_TYPE::MT_PERIOD_MAIN;
    ITEM_alltype_icon::at(*alltype_).Initialize(arg()->reward);
    lblDesc_->setText(strings().GetItemCountString(arg()->reward, true));
    title_->setText(text::of(isOfPeriod ? "weekly_mission_complete_alert" : "s2748"));
  }

 private:
  Bound<engine::Object> alltype_{this, "PI_ALLTYPE"};
  Bound<widget::Label> lblDesc_{this, "Label_reward"}, title_{this, "complete_reward/text_complete"};
};
const Popup<POPUP_popup_weekly_mission_reward_alert> ofPeriod{"POPUP_popup_weekly_mission_reward_alert"};

}  // namespace
