#include "lobby/match_setting/dice_panel.h"

#include "data/records/rows_dice.h"
#include "data/tables/data_manager.h"
#include "items/dice_rows/dice_holes.h"
#include "items/owned/inventory.h"
#include "text/text_of.h"

void GUIDiceInfo::showCell(const USER_ITEM_DICE& dice, bool isSecondDice) {
  const ITEM_DICE* row = tables()._itemDiceMap.find(dice.iteminfo_dice_ID);
  names_[isSecondDice]->setText(row ? text::of(row->nameIndex) : "-");
  cell(isSecondDice).Init(dice, isSecondDice, [this](const USER_ITEM_DICE&, bool second) { tapped(second); });
}

void GUIDiceInfo::Show(const USER_ITEM_DICE& dice, const USER_ITEM_DICE& secondDice) {
  showCell(dice, false), showCell(secondDice, true);
  cell(true).SetWarning(secondDice.iteminfo_dice_ID > 0 &&
                        !util::IsEnableHiddenDiceEquip(dice.enchant_value));
  showSockets(*holes_, *holeEmptyGo_, &dice);
}
