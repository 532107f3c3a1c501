// Beside the roll button: changes between the main and the second dice, or says why that cannot be.
#pragma once

#include "ui/bound.h"

class ingame_main;

class SecondDiceSwitch : public engine::Component {
 public:
  void Init(ingame_main& main);
  // Below 0: the player may change now; else why not.
  void Show(bool ownsSecondDice, int32_t enableState, bool isSecond);

 private:
  void OnButton_btn_change_second();
  void OnButton_btn_disable();

  engine::Ref<ingame_main> _main;
  int32_t _secondDiceEnableState = -1;
  double _quietUntil = 0;  // it has just said why not
  Bound<widget::Button> _goBtnDis{this, "btn_selcet/btn_selcet/btn_select_dis"};
  Bound<widget::Button> _goBtnMain{this, "btn_selcet/btn_selcet/btn_select_main"};
  Bound<widget::Button> _goBtnSecond{this, "btn_selcet/btn_selcet/btn_select_second"};
};
