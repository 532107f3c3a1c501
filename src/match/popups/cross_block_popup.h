// Tells what a lucky or an unlucky block brings, and closes by itself.
#pragma once

#include "match/popups/match_popup.h"
#include "widgets/label.h"

class popup_cross_block : public popup_base {
 public:
  void Show(int32_t blockType, bool enable);  // a block type of the board; whether anything comes of it

 private:
  engine::Routine close(bool enable);

  Bound<widget::Label> title_{this, "main/text_title"}, text_{this, "main/text_sub"};
};
