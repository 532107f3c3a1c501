// Beside the roll button: changes between the main and the second dice, or says why that cannot be.
#pragma once

#include "ui/bound.h"

class ingame_main;
struct P_GC_THROW_DICE;

class SecondDiceSwitch : public engine::Component {
 public:
  void Init(const ingame_main& main);
  // Below 0: the player may change now; else why not.
  void Show(bool ownsSecondDice, int32_t enableState, bool isSecond);

 private:
  void countPayment(const P_GC_THROW_DICE& thrown) const;
  void OnButton_btn_change_second();
  engine::Routine offerSecondDice();
  void OnButton_btn_disable();

  engine::Ref<const ingame_main> main_;
  int32_t secondDiceEnableState_ = -1;
  double quietUntil_ = 0;  // the reason is not told again before then
  Bound<widget::Button> goBtnDis_{this, "btn_selcet/btn_selcet/btn_select_dis"};
  Bound<widget::Button> goBtnMain_{this, "btn_selcet/btn_selcet/btn_select_main"};
  Bound<widget::Button> goBtnSecond_{this, "btn_selcet/btn_selcet/btn_select_second"};
};
