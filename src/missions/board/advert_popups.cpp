#include "missions/board/advert_popups.h"

#include "data/records/define.h"
#include "data/records/rows_ads.h"
#include "data/tables/data_manager.h"
#include "items/icons/item_parts.h"
#include "items/owned/mailbox.h"
#include "items/reward_toasts.h"
#include "missions/board/mission_popup.h"
#include "missions/shared/reward_panel.h"
#include "net/messages/missions.h"
#include "session/ads_manager.h"
#include "session/advert_button.h"
#include "ui/kit.h"

namespace {

using items::Part;

// --- an advert's mission

class POPUP_common_popup_mission_ad : public PopupWith<AdvertMissionArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] { Close(PopupInfo::EVENT_TYPE::OK); });
    btnAd_.onTap([this] { OnClick_Ads(); });
    items::onTap(*btnRecvGo_, *this, [this] { start(OnClick_NoAds(), "OnClick_NoAds"); });
    Refresh();
  }

 private:
  const ADS_INFO* advert() { return tables().GetAdsInfo(arg()._advertisingType); }

  bool isReached() {
    const int32_t type = arg()._advertisingType;
    return tables().IsAdsMaxValue(type) && !tables().IsAdsMaxRepeatCount(type);
  }

  void Refresh() {
    btnAd_.refresh();
    if (!advert()) return;
    plain_.show(advert()->rewardNoAdsItemInfo);
    withAdvert_.show(advert()->rewardAdsItemInfo);
    btnRecvOffGo_->setActive(!isReached());
    btnAdOffGo_->setActive(!isReached());
  }

  void OnClick_Ads() {
    constexpr int32_t afterAdvert = 1;
    if (!isReached()) return;
    const auto claimed = [this](const P_GC_USE_ADVERTISING&) {
      util::ShowMissionRewardToast(advert()->rewardAdsItemInfo);
      NetworkProcess::Send_CG_USER_MAIL_LIST();
      Close();
    };
    AdsManager::watch(*this, arg()._advertisingType, claimed, afterAdvert);
  }

  engine::Routine OnClick_NoAds() {
    if (!isReached()) co_return;
    if (co_await POPUP_common_popup_mission::claimAdvert(arg()._advertisingType)) Close();
  }

  RewardPanel plain_{this, "reward_1"}, withAdvert_{this, "reward_2"};
  Part btnRecvGo_{this, "btn_ok"}, btnRecvOffGo_{this, "btn_ok/off"}, btnAdOffGo_{this, "btn_ad/off"};
  AdvertButton btnAd_{this, "btn_ad"};
};

const Popup<POPUP_common_popup_mission_ad> advertMission{"POPUP_common_popup_mission_ad"};

// --- a mission of the newcomers' programme

class POPUP_common_popup_mission_ad_contents : public PopupWith<ContentsRewardArg> {
 public:
  void OnInitialized() override {
    PopupWith::OnInitialized();
    InitBack([this] { Close(PopupInfo::EVENT_TYPE::OK); });
    btnAdPlus_.onTap([this] { OnClick_Ads(); });
    items::onTap(*btnRecvGo_, *this, [this] { start(OnClick_NoAds(), "OnClick_NoAds"); });
    btnAdPlus_.refresh();
    const auto& mission = arg().missionInfo;
    if (!mission) return;
    plain_.show(mission->reward);
    again_.show(mission->reward);
    more_.show(mission->contents.rewardAdd);
    const bool canReceive = missionManager().CanReceive(*mission);
    btnRecvOffGo_->setActive(!canReceive);
    btnAdPlusOffGo_->setActive(!canReceive);
  }

 private:
  void OnClick_Ads() {
    const MissionManager::Mission mission = arg().missionInfo;
    if (!mission || !missionManager().CanReceive(*mission)) return;
    const P_CG_REWARD_CONTENTS_USER_MISSION request{.mission_seq = mission->mission_seq,
                                                    .isAdversiting = true};
    const std::function watched = [this, mission](const P_GC_REWARD_CONTENTS_USER_MISSION& claimed) {
      if (claimed.userMissionInfo.mission_seq < 1) return AdsManager::ShowToast();
      util::ShowMissionRewardToast(mission->reward, mission->contents.rewardAdd);
      Close();
    };
    AdsManager::AdsPacket job = AdsManager::job<P_GC_REWARD_CONTENTS_USER_MISSION>(request, watched);
    job.subject = "MT_CONTENTS";
    AdsManager::ShowAds(*this, std::move(job));
  }

  engine::Routine OnClick_NoAds() {
    const MissionManager::Mission mission = arg().missionInfo;
    if (!mission || !missionManager().CanReceive(*mission)) co_return;
    co_await POPUP_common_popup_mission::claimContents(mission);
    if (missionManager().rval(*mission)) Close();
  }

  RewardPanel plain_{this, "reward_1"}, again_{this, "reward_2"}, more_{this, "reward_3"};
  Part btnRecvGo_{this, "btn_ok"}, btnRecvOffGo_{this, "btn_ok/off"},
      btnAdPlusOffGo_{this, "btn_ad_Plus/off"};
  AdvertButton btnAdPlus_{this, "btn_ad_Plus"};
};

const Popup<POPUP_common_popup_mission_ad_contents> contentsReward{"POPUP_common_popup_mission_ad_contents"};

}  // namespace
