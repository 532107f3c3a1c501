#include "rules/dice_grades.h"

#include "data/records/rows_dice.h"
#include "data/tables/data_manager.h"

std::optional<DiceGrades> gradesOfDice(int32_t diceId) {
  const DICE_ENCHANT_INFO* range = tables()._diceEnchantInfoMap.find(diceId);
  if (!range) return {};
  return DiceGrades{range->enchantValueMin - 1, range->enchantValueMax - 1};
}

std::optional<int32_t> highestDiceGrade(int32_t diceId) {
  const auto grades = gradesOfDice(diceId);
  return grades ? std::optional(grades->highest) : std::nullopt;
}
