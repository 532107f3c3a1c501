// Beside the screens of the collection: the button in their upper right corner, and the toast of the mileage.
#pragma once

#include "data/records/mission_records.h"
#include "items/icons/item_parts.h"
#include "widgets/progress_bar.h"

// What the guide for new players tells of itself while one of its missions is in progress.
struct GuideMissionProgress {
  bool IsProgressGuideMission = false;
  int32_t MissionDuelistGroup = 0;
  std::function<int64_t()> currentMission;  // passes over those that are done; -1: none is left
  std::function<const USER_MISSION_INFO*(int64_t)> userMission;  // of the player's guide missions
  std::function<void()> ShowGuideMissionPopup;
};

// The screenshot's button, or in its place that of the guide's mission. "Prefab/CAPTURE_OR_GUIDE" has its
// parts.
class UICaptureOrGuideButton : public engine::Component {
 public:
  std::function<void()> OnCaptureClick;

  void Initialize();
  void UpdateContents();
  static bool IsMissionRewardEnabled(int64_t missionId);
  void OnEventUpdate(const USER_MISSION_INFO& missionInfo, bool isForce);

  void created() override;

 private:
  items::Part goCapture_{this, "btn_capture"}, goCaptureReward_{this, "cpature_reward"},
      mission_{this, "btn_duelist_mission"}, rewardReady_{this, "btn_duelist_mission/new"};
};

// Template "Prefab/TOAST_LUXURY_ON_SCENE". No screen shows it.
class ToastLuxuryOnScene : public engine::Component {
 public:
  void Initialize();
  void Refresh(int64_t targetMileageValue);
  void OnButton_luxuryShop();

 private:
  engine::Routine CoWaitAndRefresh();

  items::Part goAni_{this, "Anchor/PivotAni"}, button_{this, "Anchor/PivotAni/btn_luxury"};
  Bound<widget::ProgressBar> uiProgressBar_{this, "Anchor/PivotAni/progress"};
  Bound<widget::Label> lblMileagePoint_{this, "Anchor/PivotAni/lblMileage"};
};
