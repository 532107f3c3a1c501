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
  bool ProcessCanSend() const;  // tells the player what is wrong with the name, or that money is missing
  engine::Routine CoClose();

  items::Part content_{this, "moveObj"}, pivotTop_{this, "AnchorTop/pivotTop"},
      pivotCenter_{this, "pivotCenter"}, flagButton_{this, "moveObj/flag/Button"},
      close_{this, "moveObj/btn_close"}, ok_{this, "moveObj/btn_ok_price"};
  Bound<widget::TextInput> uiInput_{this, "moveObj/insert_nick/Input"};
  Bound<widget::Label> lblNameLimit_{this, "moveObj/insert_nick/label"},
      lblPrice_{this, "moveObj/btn_ok_price/price/label"};
  Bound<widget::Texture> texPriceIco_{this, "moveObj/btn_ok_price/price/ico"},
      texNationalFlag_{this, "moveObj/flag/Button/national_flag/flag"};
  engine::Ref<engine::Object> backdrop_;
  int32_t selectedMCC_ = 0;
  bool isOpen_ = false;
  BackButtonController::Item backButtonEvent_;
};
