// Tells beside a badge of the book what it is. The next touch anywhere closes it.
#pragma once

#include "collection/badges/badge_args.h"
#include "items/icons/item_parts.h"
#include "ui/popup_base.h"

class POPUP_badge_popup_desc : public PopupWith<BadgeDescArg> {
 public:
  void OnInitialized() override;
  void update() override;

  // The cell whose tip the present touch has closed. Only the first caller gets it.
  static const engine::Object* takeClosedCell();
  static void forgetEndedTouch();  // in each frame of the book

 private:
  items::Part goLeft_{this, "left_bg"}, goRight_{this, "right_bg"}, badgeGo_{this, "badge"};
  Bound<widget::Texture> iconTexture_{this, "badge/img"};
  Bound<widget::Label> descML_{this, "badge/lb_desc"}, nameML_{this, "badge/lb_name"};
};
