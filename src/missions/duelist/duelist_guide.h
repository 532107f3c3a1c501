// The guide for duelists: which of its missions leads the player on, and the way to its popup.
//
//   duelistGuide().refresh();  // after anything that may have ended it
#pragma once

#include <functional>

#include "core/game_state.h"
#include "engine/subscription.h"

class DuelistGuidePopupHelper {
 public:
  bool IsProgressGuideMission() const { return isInProgress_; }
  int64_t GetProgressMissionId();                // of a newcomer's mission; -1: none
  int32_t GetEnableCategory(int32_t guideType);  // to open first; -1: none
  void ShowGuideMissionPopup(std::function<void()> closeAction = {});

  // Looks whether the guide goes on, and tells the lobby and the collection's screens.
  void refresh();

 private:
  void UpdateNewbieMissionId();
  void look();
  void feed();

  bool isKnown_ = false;  // the player's progress has come as a whole
  bool isInProgress_ = false;
  int64_t newbieMission_ = -1;
  engine::Subscription progress_;
};
inline DuelistGuidePopupHelper& duelistGuide() { return gameState<DuelistGuidePopupHelper>(); }
