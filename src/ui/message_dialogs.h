// The plain dialogs: something to be read, or a question.
#pragma once

#include "ui/popup_base.h"
#include "widgets/label.h"

class POPUP_common_popup_resize_ok : public POPUP_Base {
 public:
  void OnInitialized() override;
  void OnButton_btn_ok();
  // Above everything else: the connection is lost.
  void SetDisconnectPopupMode();

 private:
  Bound<widget::Label> _lblMessage{this, "Anchor/set_nick/label"};
  Bound<widget::Label> _lblOk{this, "Anchor/btn_ok/label"};
};

class POPUP_common_popup_resize_title_ok : public POPUP_Base {
 public:
  void OnInitialized() override;
  void OnButton_btn_ok();

 private:
  Bound<widget::Label> _lblTitle{this, "Anchor/title_Bg/label"};
  Bound<widget::Label> _lblMessage{this, "Anchor/set_nick/label"};
  Bound<widget::Label> _lblOk{this, "Anchor/btn_ok/label"};
};

class POPUP_common_popup_resize_yes_no : public POPUP_Base {
 public:
  void OnInitialized() override;
  void OnButton_btn_yes();
  void OnButton_btn_no();
  void SetYesLabel(std::string_view stringKey);

 private:
  Bound<widget::Label> _lblMessage{this, "Anchor/set_nick/label"};
  Bound<engine::Object> _go_two_message_root{this, "Anchor/text_2"};
  BoundList<widget::Label> _lblTwoMessage{this, "Anchor/text_2/label_0{0..1}"};
  Bound<widget::Label> _lblYes{this, "Anchor/btn_ok/label"};
  Bound<widget::Label> _lblNo{this, "Anchor/btn_cancel/label"};
  Bound<engine::Object> _goBtnProbability{this, "Anchor/btn_probability"};
};
