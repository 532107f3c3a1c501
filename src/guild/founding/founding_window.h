// The window over the screen in which a guild is founded: its name, its flag, its price.
#pragma once

#include "items/icons/item_parts.h"
#include "ui/back_button.h"

namespace widget {
class TextInput;
}

class GUIguild_create_popup_create : public engine::Component {
 public:
  void Initialize();  // opens it
  void Close();
  void disabled() override;  // also when the player leaves the screen with the window open

 private:
  void Refresh();
  void OnButton_btn_flag();
  void OnButton_btn_ok();
  bool ProcessCanSend() const;
  engine::Routine CoClose();

  items::Part content_{this, "moveObj"}, _pivotTop{this, "AnchorTop/pivotTop"},
      _pivotCenter{this, "pivotCenter"}, flagButton_{this, "moveObj/flag/Button"},
      close_{this, "moveObj/btn_close"}, ok_{this, "moveObj/btn_ok_price"};
  Bound<widget::TextInput> _uiInput{this, "moveObj/insert_nick/Input"};
  Bound<widget::Label> _lblNameLimit{this, "moveObj/insert_nick/label"},
      _lblPrice{this, "moveObj/btn_ok_price/price/label"};
  Bound<widget::Texture> _texPriceIco{this, "moveObj/btn_ok_price/price/ico"},
      _texNationalFlag{this, "moveObj/flag/Button/national_flag/flag"};
  engine::Ref<engine::Object> backdrop_;
  int32_t _selectedMCC = 0;
  bool isOpen_ = false;
  BackButtonController::Item _backButtonEvent;
};
