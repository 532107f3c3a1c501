// The title screen: the game's name, the login button, and a bar with tips while an attempt runs.
#pragma once

#include "ui/kit.h"

class GUIlogin : public UIRootEx {
 public:
  void Initialize() override;
  void Release() override;

  // False: shows the progress bar instead. Who has an account is offered another one only when that is of use.
  void ShowLoginButton(bool use, bool offersOtherAccount = false);
  void ShowTitleWaitforSecond();

 private:
  void SetEnableLoginButton(bool enabled);
  void showTip(int index);
  engine::Routine TitleWaitforSecond();
  engine::Routine ShowPrograss();
  void press(bool choosesAccount);
  engine::Routine OnLoginProcessData(bool choosesAccount);

  int shownTip_ = 0;
  engine::RoutineHandle progress_;

  Bound<widget::Button> goLoginButton_{this, "Anchor_bottom/panel/Button"};
  Bound<widget::Button> goOtherLoginButton_{this, "Anchor/Login/Anchor_TopLeft/Panel/OtherLogin"};
  Bound<widget::ProgressBar> uiSlider_{this, "Anchor_bottom/panel/Progress Bar"};
  Bound<widget::Label> uiLabel_{this, "Anchor_bottom/panel/Progress Bar/Label"};
  Bound<widget::Label> lblVersion_{this, "Anchor/Login/Anchor_TopRight/Panel/Label"};
  Bound<widget::Texture> uiTextureBG_{this, "Anchor/Login/Background"};
  Bound<engine::Object> goTitle_{this,
                                 "Anchor/Login/LOGIN_TITLE_EN"};  // the name is the same in every language
  Bound<engine::Object> goDeveloper_{this, "Anchor_Fake"};
};
