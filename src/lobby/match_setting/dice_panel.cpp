/*
 * Draws both dice of a loadout and hands taps on to the owner's `tapped`.
 */
#include "lobby/match_setting/dice_panel.h"

#include "items/dice_rows/dice_holes.h"
#include "items/loadout_dice.h"
#include "items/owned/inventory.h"

void GUIDiceInfo::showCell(const USER_ITEM_DICE& dice, bool isSecondDice) {
  names_[isSecondDice]->setText(items::loadoutDiceName(dice));
  cell(isSecondDice).Init(dice, isSecondDice, [this](const USER_ITEM_DICE&, bool second) { tapped(second); });
}

void GUIDiceInfo::Show(const USER_ITEM_DICE& dice, const USER_ITEM_DICE& secondDice) {
  showCell(dice, false);
  showCell(secondDice, true);
  // The warning needs a second dice (an ID above 0) and a main dice whose enchant value does not
  // yet allow one; an empty second cell never warns.
  cell(true).SetWarning(secondDice.iteminfo_dice_ID > 0 &&
                        !util::IsEnableHiddenDiceEquip(dice.enchant_value));
  showSockets(*holes_, *holeEmptyGo_, &dice);
}
