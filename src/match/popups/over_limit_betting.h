// Tells which level of stakes somebody has chosen.
#pragma once

#include "ui/bound.h"

class popup_ingame_popup_toast_over_limit_betting : public engine::Component {
 public:
  engine::Routine CoShow(int32_t bettingType, bool isOwn, int32_t breakthroughRatio);

 private:
  Bound<engine::Object> normal_{this, "main/popup/normal"}, over_{this, "main/popup/over"},
      limit_{this, "main/popup/limit"};
  Bound<widget::Label> description_{this, "main/popup/text_description"};
};
