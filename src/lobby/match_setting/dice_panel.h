// The dice of a loadout: the main one with its sockets, and the second.
#pragma once

#include "data/records/user_items.h"
#include "items/dice_rows/small_dice.h"

// Shows a loadout's two dice and reports which one was tapped. The owner sets `tapped` first, then
// calls `Show()` whenever the dice change.
class GUIDiceInfo : public engine::Component {
 public:
  std::function<void(bool isSecondDice)> tapped;

  void Show(const USER_ITEM_DICE& dice, const USER_ITEM_DICE& secondDice);
  // Leaves the other cell as it is; call `ClearSelect()` first to move the selection.
  void select(bool isSecondDice) { cell(isSecondDice).SetSelect(true); }
  void ClearSelect() {
    cell(false).SetSelect(false);
    cell(true).SetSelect(false);
  }

 private:
  ITEM_dice_small& cell(bool isSecondDice) { return ITEM_dice_small::at(*cells_[isSecondDice]); }
  void showCell(const USER_ITEM_DICE& dice, bool isSecondDice);

  // The bool serves as index: false is main, true is second.
  BoundList<engine::Object> cells_{this, "dice_{main,second}/PI_DICE"};
  BoundList<widget::Label> names_{this, "dice_{main,second}/lb_name"};
  items::Part holes_{this, "dice_second/grid"}, holeEmptyGo_{this, "dice_second/carve_empty"};
};
