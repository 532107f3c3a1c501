// Tells which level of stakes somebody has chosen.
#pragma once

#include "ui/bound.h"

class popup_ingame_popup_toast_over_limit_betting : public engine::Component {
 public:
  engine::Routine CoShow(int32_t bettingType, bool isOwnered, int32_t breakthroughRatio);

 private:
  Bound<engine::Object> _normal{this, "main/popup/normal"}, _over{this, "main/popup/over"},
      _limit{this, "main/popup/limit"};
  Bound<widget::Label> _description{this, "main/popup/text_description"};
};
