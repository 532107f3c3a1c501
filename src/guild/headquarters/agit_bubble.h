// A speech bubble: it shows a text for a moment.
#pragma once

#include "ui/bound.h"
#include "widgets/label.h"

// Template "Prefab/GUI/Guild/ITEM_AGIT_BUBBLE".
class ITEM_agit_bubble : public engine::Component {
 public:
  void ShowBubble(std::string_view msg);  // replaces the text that is shown

 private:
  engine::Routine Co_ShowBubble();
  Bound<widget::Label> lbl_{this, "txt"};
};
