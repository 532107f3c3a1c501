// Tells beside a player's panel which restriction of a national war has just applied, one after the other.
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

  std::deque<const WAR_RESTRICT_INFO*> restrictQueue_;  // the first one is shown
  Bound<engine::Object> goAlertObj_{this, "INGAME_START_ITEM_RESTRICT_BUFF"};
  Bound<widget::Label> lblTitle_{this, "INGAME_START_ITEM_RESTRICT_BUFF/main/text_01"};
  Bound<widget::Label> lblDesc_{this, "INGAME_START_ITEM_RESTRICT_BUFF/main/text_02"};
  Bound<widget::Texture> txIcon_{this, "INGAME_START_ITEM_RESTRICT_BUFF/main/Sprite/icon_buff"};
};
