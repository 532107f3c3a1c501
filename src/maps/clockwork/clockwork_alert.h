// On the clockwork map: which team has found or used a weapon, and short messages. Stands on the match
// controller's object.
#pragma once

#include "engine/component.h"

class MatchStage;

class ClockworkAlert : public engine::Component {
 public:
  void Init(MatchStage& stage);

  void ShowClockWorkMessage(const std::string& msg);
  // `descKey` is "8th_toast_get_weapon" or "8th_toast_use_weapon".
  engine::Routine CoShowClockWorkGetAbility(int32_t teamIndex, int32_t abilityId, std::string descKey);

 private:
  engine::Routine CoShowClockWorkAlert(bool isGetItem);

  engine::Ref<engine::Object> goClockWorkAlert_;
};
