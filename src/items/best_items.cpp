/*
 * Builds item records at their highest values from the table rows; an id without a row gives a
 * default record.
 */
#include "items/best_items.h"

#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/tables/data_manager.h"
#include "items/owned/book_rules.h"
#include "items/owned/character.h"
#include "items/owned/goods.h"
#include "rules/dice_grades.h"

USER_ITEM_CHARACTER items::bestCharacter(int32_t id) {
  const ITEM_CHARACTER* row = tables()._itemCharacterMap.find(id);
  if (!row) return {};
  // The grade comes first because the highest experience depends on it.
  const int32_t grade = util::GetCharMaxGrade(id, row->max_enchant);
  return {.iteminfo_char_ID = id, .grade = grade, .exp = Character::MaxExp(id, grade)};
}

USER_ITEM_DICE items::bestDice(int32_t id) {
  if (!tables()._itemDiceMap.contains(id)) return {};
  // Dice without a known highest grade get an enchant value of 0.
  return {.iteminfo_dice_ID = id, .enchant_value = highestDiceGrade(id).value_or(0)};
}

USER_ITEM_GOODS items::bestGoods(int32_t id) {
  const ITEM_GOODS* row = tables()._itemGoodsMap.find(id);
  if (!row) return {};
  return {.iteminfo_ID = id, .grade = row->grade, .exp = Goods::MaxExp(id)};
}
