/*
 * Builds the key by which dice are compared: its entries count from the left, so a later one only
 * settles a tie.
 */
#include "items/owned/dice_order.h"

#include "data/tables/data_manager.h"
#include "rules/dice_rules.h"

std::array<int64_t, 4> util::strengthOf(const USER_ITEM_DICE& dice) {
  const ITEM_DICE* row = tables()._itemDiceMap.find(dice.iteminfo_dice_ID);
  // Dice without a row get the largest order and, once negated, come last among equals.
  const int64_t order = row ? row->displayOrder : std::numeric_limits<int32_t>::max();
  return {dice.ShownGrade(), ExtensionDefine::GetEquippedHoleCount(dice),
          -ExtensionDefine::GetLockHoleCount(dice), -order};
}
