// The title screen: the game's name, the login button, and a bar with tips while an attempt runs.
#pragma once

#include "ui/kit.h"

class GUIlogin : public UIRootEx {
 public:
  void Initialize() override;
  void Release() override;

  void ShowLoginButton(bool use);  // or the bar
  void ShowTitleWaitforSecond();

 private:
  void SetEnableLoginButton(bool enabled);
  void showTip(int index);
  engine::Routine TitleWaitforSecond();
  engine::Routine ShowPrograss();
  void press(bool choosesAccount);
  engine::Routine OnLoginProcessData();

  int _random = 0;  // the tip shown last
  engine::RoutineHandle progress_;

  Bound<widget::Button> _goLoginButton{this, "Anchor_bottom/panel/Button"};
  Bound<widget::Button> _goOtherLoginButton{this, "Anchor/Login/Anchor_TopLeft/Panel/OtherLogin"};
  Bound<widget::ProgressBar> _uiSlider{this, "Anchor_bottom/panel/Progress Bar"};
  Bound<widget::Label> _uiLabel{this, "Anchor_bottom/panel/Progress Bar/Label"};
  Bound<widget::Label> _lblVersion{this, "Anchor/Login/Anchor_TopRight/Panel/Label"};
  Bound<widget::Texture> _uiTextureBG{this, "Anchor/Login/Background"};
  Bound<engine::Object> _goTitle{this, "Anchor/Login/LOGIN_TITLE_EN"};  // the name reads alike everywhere
  Bound<engine::Object> _goDeveloper{this, "Anchor_Fake"};
};
