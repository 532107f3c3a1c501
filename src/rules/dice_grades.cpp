#include "rules/dice_grades.h"

#include "data/records/rows_dice.h"
#include "data/tables/data_manager.h"

std::optional<int32_t> highestDiceGrade(int32_t diceId) {
  const DICE_ENCHANT_INFO* range = tables()._diceEnchantInfoMap.find(diceId);
  return range ? std::optional(range->enchantValueMax - 1) : std::nullopt;
}
