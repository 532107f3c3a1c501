// What a national war has just kept a player from, beside the player's panel: one alert after another.
#pragma once

#include <deque>

#include "ui/bound.h"
#include "widgets/label.h"
#include "widgets/texture.h"

struct WAR_RESTRICT_INFO;

class RestrictAlertController : public engine::Component {
 public:
  void PushAlert(int32_t restrictType);  // a WAR_RESTRICT_TYPE

 private:
  engine::Routine CoUpdateAlert();

  std::deque<const WAR_RESTRICT_INFO*> _restrictQueue;  // the first one is shown
  Bound<engine::Object> _goAlertObj{this, "INGAME_START_ITEM_RESTRICT_BUFF"};
  Bound<widget::Label> _lblTitle{this, "INGAME_START_ITEM_RESTRICT_BUFF/main/text_01"};
  Bound<widget::Label> _lblDesc{this, "INGAME_START_ITEM_RESTRICT_BUFF/main/text_02"};
  Bound<widget::Texture> _txIcon{this, "INGAME_START_ITEM_RESTRICT_BUFF/main/Sprite/icon_buff"};
};
