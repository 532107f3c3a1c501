// The guide for duelists: which of its missions leads the player on, and the way to its popup.
//
//   duelistGuide().refresh();  // after anything that may have ended it
#pragma once

#include <functional>

#include "core/game_state.h"
#include "engine/subscription.h"

// What DUELIST_GUIDE and DUELIST_GUIDE_NEW are told. -1: none.
struct DuelistGuideArg {
  int32_t group = -1, type = -1;  // of the player's missions
  int32_t category = -1;          // to open first
  std::function<void()> closeAction = {};
};

class DuelistGuidePopupHelper {
 public:
  bool IsProgressGuideMission() const { return isInProgress_; }
  // Of the newcomer's mission that leads on, which changes when its reward is taken; -1: none.
  int64_t GetProgressMissionId();
  int32_t GetEnableCategory(int32_t kind);  // to open first in a guide of this DUELIST_GUIDE_TYPES; -1: none
  void ShowGuideMissionPopup(std::function<void()> closeAction = {});

  // Learns whether the guide goes on, tells the server of goals that are met already, and the lobby and the
  // collection's screens of the present mission.
  void refresh();

 private:
  void UpdateNewbieMissionId();
  void followProgress();
  void feed();

  bool isKnown_ = false;  // the player's progress has come as a whole
  bool isInProgress_ = false;
  int64_t newbieMission_ = -1;
  engine::Subscription progress_;
};
inline DuelistGuidePopupHelper& duelistGuide() { return gameState<DuelistGuidePopupHelper>(); }
