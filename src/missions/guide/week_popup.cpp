// The missions of the week, one after another. Who watches an advert gets another one in its place.
#include "app/device_checks.h"
#include "core/last_error.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_ads.h"
#include "data/tables/data_manager.h"
#include "engine/clip.h"
#include "items/icons/alltype_icon.h"
#include "missions/guide/week_reward_arg.h"
#include "net/messages/adverts.h"
#include "session/ads_manager.h"
#include "session/advert_button.h"
#include "text/string_manager.h"
#include "text/time_left.h"
#include "ui/direct_move_manager.h"
#include "ui/kit.h"
#include "ui/popup_types.h"
#include "widgets/progress_bar.h"

namespace {

using Mission = MissionManager::Mission;
using Type = Define::USER_MISSION_TYPE;

constexpr auto changeAdvert = ADVERTISING_TYPE::AD_MISSION_WEEK_CHANGE;
constexpr auto rewardAdvert = ADVERTISING_TYPE::AD_MISSION_WEEK_REWARD_CHANGE;

class POPUP_common_popup_weekly_guide_mission : public PopupWith<USER_MISSION_INFO> {
 public:
  void OnInitialized() override;

 private:
  void Refresh();
  void show();
  void SetInfo();
  void CalcProcessing();
  void SetReward();
  void Refresh_AdsBtn();
  void ShowBubble();
  void CheckTime();
  static int64_t endOf(const USER_MISSION_INFO& mission) { return mission.begin_time; }  // it stands there
  int64_t endTime() const { return endOf(mUserInfo_); }
  void openReward(bool canReward);
  void OnButton_btn_reward();
  engine::Routine OnClick_ChangeWeekMission();

  using Object = Bound<engine::Object>;
  using Label = Bound<widget::Label>;
  Label number_{this, "mission_count/lb_num"}, lblMissionDesc_{this, "mission/mission_goal/lb_mission"},
      lblAchieve_{this, "gauge/lb_gage"}, lblBubble_{this, "tuotorial/aniPivot/lb_message"},
      lblRewardCount_{this, "mission/mission_reward/lb_reward"},
      changes_{this, "btn_all/btn_change_ad/lb_change"}, timeLeft_{this, "timeleft"};
  Bound<widget::ProgressBar> pgAchieve_{this, "gauge/gauge_bar"};
  Object goGaugeEffect_{this, "gauge/gauge_bar/eff_reward_graph"}, aniBubble_{this, "tuotorial/aniPivot"},
      bubble_{this, "tuotorial/aniPivot/bg_box"}, icon_{this, "mission/mission_reward/reward/PI_ITEM"},
      goRewardOn_{this, "mission/btn_all/btn_reward"}, goMove_{this, "mission/btn_all/btn_move"};
  AdvertButton change_{
      this,
      "btn_all/btn_change_ad",
      {.path = "btn_all/btn_change_ad/CoolTime", .notice = "lb_CoolTime", .timer = "lb_TimeCount"}};
  Countdown remaining_{this, "timeleft"};

  Mission mInfo_;
  USER_MISSION_INFO mUserInfo_;
  int bubbleStringIndex_ = 0;
};
const Popup<POPUP_common_popup_weekly_guide_mission> popup{"POPUP_common_popup_weekly_guide_mission"};
using Week = POPUP_common_popup_weekly_guide_mission;

void Week::OnInitialized() {
  POPUP_Base::OnInitialized();
  InitBack([this] { Close(); });
  mInfo_ = util::GetCurrentPlayWeekMission();
  if (!mInfo_ || !_PopupInfo.arg.has_value()) {
    util::SetLastError(CLIENT_ERROR_CODE::CL_GUID_MISSION_COUNT_ZERO);
    Close();
    return PopupManager::ShowToast(strings().GetErrorString("network_error"));
  }
  mUserInfo_ = arg();
  items::onTap(*goRewardOn_, *this, [this] { OnButton_btn_reward(); });
  items::onTap(*goMove_, *this, [this] {
    DirectMoveManager::Instance().StartMove(DirectMoveManager::GUIDE_SHORT_CUT,
                                            DirectMoveManager::Move(mInfo_->short_cut));
  });
  items::onTap(*bubble_, *this, [this] { ShowBubble(); });
  change_.onTap([this] { start(OnClick_ChangeWeekMission()); });
  listen(missionManager().changed, [this] {
    // While the missions come anew there are none, which does not mean that the week is over.
    if (missionManager().HasAllUserMissionList && missionManager().MissionInfoCount() > 0) Refresh();
  });
  show();
  ShowBubble();
  CheckTime();
}

void Week::Refresh() {
  const auto own = util::GetCurrentPlayWeekUserMission();
  mInfo_ = util::GetCurrentPlayWeekMission();
  if (!mInfo_ || !own) return Close();  // that was the last mission
  mUserInfo_ = *own;
  show();
}

void Week::show() {
  SetInfo();
  SetReward();
  CalcProcessing();
}

void Week::SetInfo() {
  const auto all = missionManager().GetUserMissions(Type::MT_WEEK);
  const auto done = std::ranges::count_if(all, [](const USER_MISSION_INFO& one) {
    return one.rval && endOf(one) > now();  // not last week's
  });
  const bool isComplete = mUserInfo_.isClaimable(mInfo_->complete.value);
  lblMissionDesc_->setText(text::of(mInfo_->mission_desc, mInfo_->complete.value));
  number_->setText(text::of("week_mission_number", done + 1));
  goRewardOn_->setActive(isComplete);
  goMove_->setActive(!isComplete);
  if (isComplete)
    change_->setActive(false);
  else
    Refresh_AdsBtn();
}

void Week::CalcProcessing() {
  const int64_t goal = std::max<int64_t>(mInfo_->complete.value, 1);
  goGaugeEffect_->setActive(mUserInfo_.cval > 0);
  pgAchieve_->setValue(std::min(1.0F, float(mUserInfo_.cval) / float(goal)));
  lblAchieve_->setText(text::of("Skill_Enchant_ShowInventory", mUserInfo_.cval, mInfo_->complete.value));
}

void Week::SetReward() {
  auto& icon = ITEM_alltype_icon::at(*icon_);
  icon.Initialize(mInfo_->reward);
  icon.SetOnClick([this] { openReward(false); });
  lblRewardCount_->setText(strings().GetCountStringFromItemType(mInfo_->reward.reward_ItemType,
                                                                mInfo_->reward.reward_iteminfo_value));
}

void Week::Refresh_AdsBtn() {
  const ADS_INFO* row = tables().GetAdsInfo(changeAdvert);
  const AdvertViews views = viewsOf(row);
  if (row) changes_->setText(text::of("week_mission_changes", views.left(), views.most));
  change_->setActive(AdsManager::CanAds(changeAdvert));
  change_.refresh(row, [this] { Refresh_AdsBtn(); });
}

void Week::ShowBubble() {
  constexpr const char* texts[] = {"WEEK_MISSION_GUIDE1", "WEEK_MISSION_GUIDE2"};
  lblBubble_->setText(text::of(texts[bubbleStringIndex_]));
  bubbleStringIndex_ = 1 - bubbleStringIndex_;
  if (const auto player = aniBubble_->get<engine::ClipPlayer>()) player->replay();
}

// The time left is shown in the last half hour only.
void Week::CheckTime() {
  constexpr int64_t soon = 1800;
  const bool isEnding = endTime() - now() <= soon;
  timeLeft_->object().setActive(isEnding);
  if (isEnding) remaining_.until(endTime(), text::timeLeftByClock);
}

void Week::openReward(bool canReward) {
  open({.popupType = PopupType::POPUP_WEEKLY_MISSION_AD_REWARD,
        .arg = WeekRewardArg{mInfo_, tables().GetAdsInfo(rewardAdvert), canReward}});
}

void Week::OnButton_btn_reward() {
  if (endTime() - now() >= 1) return openReward(true);
  PopupManager::ShowToastID("WEEK_MISSION_ERROR_TOAST_TIME_LEFT");
  Close();
}

engine::Routine Week::OnClick_ChangeWeekMission() {
  if (mUserInfo_.cval >= 1 && !co_await confirm(text::of("weekly_mission_change_desc"))) co_return;
  if (!AdsManager::canWatch(changeAdvert)) co_return;
  auto job = AdsManager::claim(
      changeAdvert,
      [](const P_GC_USE_ADVERTISING& reply) {
        missionManager().RemoveMission(Type::MT_WEEK, reply.deleteMissionSeq);
        missionManager().RefreshUserMission();  // this popup and the lobby follow it
        PopupManager::ShowToast(text::of("weekly_mission_change_complete"));
      },
      int32_t(mUserInfo_.mission_seq));
  job.onError = [] {};
  AdsManager::ShowAds(*this, std::move(job));
}

}  // namespace
