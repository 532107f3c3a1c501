#include "items/corner_widgets.h"

#include "app/game_global.h"
#include "app/player_status.h"
#include "core/game_state.h"
#include "data/records/records.h"
#include "data/records/rows_duelist.h"
#include "data/tables/data_manager.h"
#include "engine/broker.h"
#include "items/luxury_gauge.h"
#include "rules/fixed_groups.h"
#include "ui/panel_depths.h"
#include "ui/template_class.h"
#include "ui/ui_events.h"

using Corner = UICaptureOrGuideButton;

namespace {

const TemplateClass<Corner> corner{"UICaptureOrGuideButton", "CAPTURE_OR_GUIDE"};
const TemplateClass<ToastLuxuryOnScene> luxury{"ToastLuxuryOnScene", "TOAST_LUXURY_ON_SCENE"};

const GuideMissionProgress& guide() { return gameState<GuideMissionProgress>(); }

int64_t currentMission() { return guide().currentMission ? guide().currentMission() : -1; }

bool isReached(const USER_MISSION_INFO& mission) {
  const auto* row = tables().GetDuelistGuideMission(mission.mission_seq);
  return row && mission.cval >= row->arg1;
}

}  // namespace

void Corner::created() {
  engine::Broker& broker = engine::Broker::common();
  broker.listen<EVENT_UPDATE_USER_MISSION_INFO>(*this, [this](const EVENT_UPDATE_USER_MISSION_INFO& news) {
    OnEventUpdate(news.MissionInfo, news.IsForce);
  });
  broker.listen<EVENT_COMPLETED_GUIDE_MISSION>(
      *this, [this](const EVENT_COMPLETED_GUIDE_MISSION&) { UpdateContents(); });
}

void Corner::Initialize() {
  items::onTap(*mission_, *this, [] {
    if (const auto show = guide().ShowGuideMissionPopup) show();
  });
  items::onTap(*goCapture_, *this, [this] {
    if (const auto click = OnCaptureClick) click();
  });
}

void Corner::UpdateContents() {
  const bool isGuided = guide().IsProgressGuideMission;
  items::show(goCapture_, !isGuided && !util::IsReview());
  items::show(goCaptureReward_, !isGuided);
  items::show(mission_, isGuided);
  items::show(rewardReady_, isGuided && IsMissionRewardEnabled(currentMission()));
}

bool Corner::IsMissionRewardEnabled(int64_t missionId) {
  const USER_MISSION_INFO* mission = guide().userMission ? guide().userMission(missionId) : nullptr;
  return mission && isReached(*mission);
}

void Corner::OnEventUpdate(const USER_MISSION_INFO& missionInfo, bool isForce) {
  if (!guide().IsProgressGuideMission ||
      util::GetDuelistGuideType(guide().MissionDuelistGroup) != Define::DUELIST_GUIDE_TYPES::NEWBIE)
    return;
  if (isForce || (missionInfo.mission_seq == currentMission() && isReached(missionInfo))) UpdateContents();
}

void ToastLuxuryOnScene::Initialize() {
  items::onTap(*button_, *this, [this] { OnButton_luxuryShop(); });
  constexpr int aboveTheScreen = 4;
  util::RedepthPanel(object(), aboveTheScreen);
  goAni_->setActive(false);
  restart(CoWaitAndRefresh(), "CoWaitAndRefresh");
}

engine::Routine ToastLuxuryOnScene::CoWaitAndRefresh() {
  co_await engine::nextFrame();
  goAni_->setActive(true);
  Refresh(global().WalletInfo.mileage_value);
}

void ToastLuxuryOnScene::Refresh(int64_t targetMileageValue) {
  lblMileagePoint_->setText(luxury::pointsText(targetMileageValue));
  uiProgressBar_->setValue(luxury::partOfMost(double(targetMileageValue)));
}

void ToastLuxuryOnScene::OnButton_luxuryShop() { luxury::openShop(); }
