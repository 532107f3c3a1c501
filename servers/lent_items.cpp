#include "servers/lent_items.h"

#include "data/records/rows_character.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/tables/data_manager.h"
#include "servers/owned_items.h"

namespace servers {

USER_ITEM_CHARACTER lent(const ITEM_CHARACTER& row) {
  const int32_t grade = row.max_enchant;
  return {.seq = -1,
          .iteminfo_char_ID = row.itemInfoID,
          .grade = grade,
          .exp = highestExp(row.itemInfoID, grade)};
}

USER_ITEM_GOODS lent(const ITEM_GOODS& row) {
  return {.seq = -1, .iteminfo_ID = row.itemInfoID, .grade = row.grade, .exp = highestExp(row)};
}

USER_ITEM_DICE lentDice(int32_t id) {
  USER_ITEM_DICE dice{.seq = -1, .iteminfo_dice_ID = id};
  if (const auto* row = tables().GetDiceEnchantInfo(id)) dice.enchant_value = row->enchantValueMax - 1;
  return dice;
}

}  // namespace servers
