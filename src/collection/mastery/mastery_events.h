// What the mastery screen, its boards and popups tell each other.
#pragma once

#include "ui/ui_events.h"

struct EVENT_MASTERY_INFO {
  bool IsClear = false, IsMasteryComplete = false;
  int32_t MasteryType = 0;
};
struct EVENT_MASTERY_UPDATE_CONTENT {};
struct EVENT_MASTERY_GUI_REFRESH {};
struct EVENT_UPDATE_MASTERY_MILEAGE_POPUP {
  enum class RewardState { Active, Disable, DeActive, Completed };
  std::vector<RewardState> RewardStateList;
  int32_t RewardIndex = 0;
};
