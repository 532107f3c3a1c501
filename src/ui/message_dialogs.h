// The dialog with something to be read. The questions are in yes_no_dialog.h and titled_question.h.
#pragma once

#include "ui/popup_base.h"
#include "widgets/label.h"

class POPUP_common_popup_resize_ok : public POPUP_Base {
 public:
  void OnInitialized() override;
  virtual void OnButton_btn_ok();
  // Above everything else: the connection is lost.
  void SetDisconnectPopupMode();

 private:
  Bound<widget::Label> lblMessage_{this, "Anchor/set_nick/label"};
  Bound<widget::Label> lblOk_{this, "Anchor/btn_ok/label"};
};
