// The dice of a loadout: the main one with its sockets, and the second.
#pragma once

#include "data/records/user_items.h"
#include "items/icons/item_parts.h"

class GUIDiceInfo : public engine::Component {
 public:
  std::function<void(bool isSecondDice)> tapped;

  void Show(const USER_ITEM_DICE& dice, const USER_ITEM_DICE& secondDice);
  void select(bool isSecondDice) { selected_[isSecondDice]->setActive(true); }
  void ClearSelect() { items::hide(selected_[0], selected_[1]); }

 private:
  void showCell(const USER_ITEM_DICE& dice, bool isSecondDice);

  BoundList<engine::Object> cells_{this, "dice_{main,second}/PI_DICE"},
      icons_{this, "dice_{main,second}/PI_DICE/on"}, empty_{this, "dice_{main,second}/PI_DICE/off"},
      selected_{this, "dice_{main,second}/PI_DICE/select"};
  BoundList<widget::Label> names_{this, "dice_{main,second}/lb_name"};
  items::Part warning_{this, "dice_second/PI_DICE/warning"}, holes_{this, "dice_second/grid"},
      _holeEmptyGo{this, "dice_second/carve_empty"};
};
