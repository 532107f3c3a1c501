#include "data/records/effect_types.h"
#include "match/board/board_habits.h"
#include "match/core/theme_trait.h"

namespace {

const ThemeTrait<BoardHabits> board{{MAP_ABILITY_TYPE::MAT_PIRATE}, {.resortsHideTreasure = true}};

}  // namespace
