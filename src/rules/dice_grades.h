// How far a dice can be improved.
#pragma once

#include <cstdint>
#include <optional>

#include "data/records/define.h"

// Counted from 0, like USER_ITEM_DICE::enchant_value. None for a dice that can't be improved.
struct DiceGrades {
  int32_t lowest = 0, highest = 0;
};
std::optional<DiceGrades> gradesOfDice(int32_t diceId);
std::optional<int32_t> highestDiceGrade(int32_t diceId);

// What a second dice needs, counted from 1 like USER_ITEM_DICE::ShownGrade.
constexpr int32_t leastSecondDiceGrade = Define::ENABLE_SECOND_DICE_STAR_COUNT;
