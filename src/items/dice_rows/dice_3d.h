// A pair of dice that rolls outside a match. It stands on "pair" of the template "Prefab/DICE_3D".
#pragma once

#include "items/icons/item_parts.h"
#include "ui/item_models.h"

class GUI3DDice : public engine::Component {
 public:
  static GUI3DDice& at(engine::Object& place);  // made at the first call; a tap rolls it

  void SetDice3D_Model(const ITEM_DICE& baseItemDice);  // later calls have no effect
  void Play();
  void lateUpdate() override;

 private:
  engine::Routine PlayBounceSound_1();

  items::Part left_{this, "dice_left/dice_r"}, right_{this, "dice_right/dice_r"};
  items::Part leftTail_{this, "dice_left/dice_r/dice_effect_tail_left"},
      rightTail_{this, "dice_right/dice_r/dice_effect_tail_right"};
  items::Part leftBounce_{this, "dice_effect_left"}, rightBounce_{this, "dice_effect_right"};
  items::Part leftBounce2_{this, "dice_effect_left2"}, rightBounce2_{this, "dice_effect_right2"};
  util::DiceRoll roll_;
  bool instantiated_ = false;
};
