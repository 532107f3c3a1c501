// The dialog that tells the player something and has only "OK". Its .cpp also has the questions about one more slot and
// about breaking things down; all others are in yes_no_dialog.h and titled_question.h.
#pragma once

#include "ui/popup_base.h"
#include "widgets/label.h"

class POPUP_common_popup_resize_ok : public POPUP_Base {
 public:
  void OnInitialized() override;
  void OnButton_btn_ok();
  // Puts the dialog above everything else, for when the connection is lost.
  void SetDisconnectPopupMode();

 private:
  Bound<widget::Label> lblMessage_{this, "Anchor/set_nick/label"};
  Bound<widget::Label> lblOk_{this, "Anchor/btn_ok/label"};
};
