// A mission's reward: how it is claimed, and what tells that it was paid.
#include "data/records/define.h"
#include "data/records/rows_ads.h"
#include "items/icons/alltype_icon.h"
#include "missions/guide/week_mission.h"
#include "missions/shared/mission_reward_alert.h"
#include "net/messages/adverts.h"
#include "net/messages/missions.h"
#include "platform/front/analytics.h"
#include "session/ads_manager.h"
#include "text/item_count.h"
#include "text/string_manager.h"
#include "ui/kit.h"
#include "ui/lock_checks.h"
#include "ui/parts/object_tools.h"

namespace {

constexpr auto advert = ADVERTISING_TYPE::AD_MISSION_WEEK_REWARD_CHANGE;
constexpr const char* advertName = "AD_MISSION_WEEK_REWARD_CHANGE";

class POPUP_common_popup_weekly_mission_ad_reward : public PopupWith<WeekRewardArg> {
 public:
  void OnInitialized() override;

 private:
  struct Reward {
    Reward(engine::Component* owner, const std::string& root)
        : icon{owner, root + "/item/PI_Icon"},
          count{owner, root + "/count/label"},
          name{owner, root + "/name"} {}
    void show(const REWARD_ITEM_INFO& reward) const;
    Bound<engine::Object> icon;
    Bound<widget::Label> count, name;
  };
  engine::Routine OnClick_NoAds();
  void OnClick_Ads();
  void ShowResultPopup();

  Reward plain_{this, "reward_1"}, mission_{this, "reward_2"}, advert_{this, "reward_3"};
  Bound<engine::Object> _btnRecvGo{this, "btn_ok"}, _btnRecvOffGo{this, "btn_ok/off"},
      _btnAdPlusGo{this, "btn_ad_Plus"}, _btnAdPlusOffGo{this, "btn_ad_Plus/off"},
      _btnAdPlusIcon{this, "btn_ad_Plus/icon_ad"}, _btnAdPlusFreeIcon{this, "btn_ad_Plus/icon_remove_ad"};
  UIFreeAdvertisingIcon _freeAdsIcon;
  bool isClaiming_ = false;
};
const Popup<POPUP_common_popup_weekly_mission_ad_reward> claim{"POPUP_common_popup_weekly_mission_ad_reward"};
using Claim = POPUP_common_popup_weekly_mission_ad_reward;

void Claim::Reward::show(const REWARD_ITEM_INFO& reward) const {
  ITEM_alltype_icon::at(*icon).Initialize(reward);
  count->setText(std::to_string(text::countOf(reward)));
  name->setText(
      StringManager::Instance().GetItemTypeString(reward.reward_ItemType, reward.reward_iteminfoID));
}

void Claim::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(PopupInfo::EVENT_TYPE::OK); });
  _freeAdsIcon.Initialize(*_btnAdPlusIcon, *_btnAdPlusFreeIcon);
  _freeAdsIcon.Refresh();
  if (!arg().missionInfo) return;
  if (arg().adsInfo) advert_.show(arg().adsInfo->rewardAdsItemInfo);
  plain_.show(arg().missionInfo->reward);
  mission_.show(arg().missionInfo->reward);
  const bool canClaim = arg().CanReward || missionManager().CanReceive(*arg().missionInfo);
  _btnRecvOffGo->setActive(!canClaim), _btnAdPlusOffGo->setActive(!canClaim);
  items::setTouchable(*_btnRecvGo, canClaim), items::setTouchable(*_btnAdPlusGo, canClaim);
  items::onTap(*_btnRecvGo, *this, [this] {
    if (!isClaiming_) start(OnClick_NoAds());
  });
  items::onTap(*_btnAdPlusGo, *this, [this] {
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
  if (util::IsRequestAdListFull()) return;
  RUVPluginHelper::SendEvent(InAppLog::AdClick, std::string(advertName));
  const auto watched = [this](const P_GC_USE_ADVERTISING&) {
    RUVPluginHelper::SendEvent(InAppLog::AdView, std::string(advertName));
    ShowResultPopup();
  };
  AdsManager::ShowAds(*this, AdsManager::claim(advert, watched, int32_t(arg().missionInfo->mission_seq)));
}

// The mission's own popup follows the missions, and shows the next one by itself.
void Claim::ShowResultPopup() {
  PopupManager::ShowPopupEx({.popupType = PopupType::MISSION_REWARD_ALERT,
                             .arg = MissionRewardAlertArg{arg().missionInfo->reward}});
  Close(PopupInfo::EVENT_TYPE::OK);
}

// --- it was paid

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
    ITEM_alltype_icon::at(*_item).Initialize(arg().reward);
    _lblCount->setText(StringManager::Instance().GetItemCountString(arg().reward, false));
    _goMailBoxMessage->setActive(!arg()._isGuideMission);
  }

 private:
  Bound<engine::Object> _item{this, "PI_ITEM"}, _goMailBoxMessage{this, "Label"};
  Bound<widget::Label> _lblCount{this, "Label_reward"};
};
const Popup<POPUP_mission_popup_reward_alert> alert{"POPUP_mission_popup_reward_alert"};

class POPUP_popup_weekly_mission_reward_alert : public PopupWith<MissionManager::Mission> {
 public:
  void OnInitialized() override {
    POPUP_Base::OnInitialized();
    InitBack([this] { Close(); }, "btn_ok");
    if (!arg()) return;
    const bool isWeek = arg()->mission_type == Define::USER_MISSION_TYPE::MT_PERIOD_MAIN;
    ITEM_alltype_icon::at(*_alltype).Initialize(arg()->reward);
    _lblDesc->setText(StringManager::Instance().GetItemCountString(arg()->reward, true));
    title_->setText(text::of(isWeek ? "weekly_mission_complete_alert" : "s2748"));
  }

 private:
  Bound<engine::Object> _alltype{this, "PI_ALLTYPE"};
  Bound<widget::Label> _lblDesc{this, "Label_reward"}, title_{this, "complete_reward/text_complete"};
};
const Popup<POPUP_popup_weekly_mission_reward_alert> ofPeriod{"POPUP_popup_weekly_mission_reward_alert"};

}  // namespace
