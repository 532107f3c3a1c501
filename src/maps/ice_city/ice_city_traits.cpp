#include "data/records/effect_types.h"
#include "match/board/board_habits.h"
#include "match/core/board_block.h"
#include "match/core/theme_trait.h"
#include "match/popups/block_card_texts.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<BoardHabits> board{{MAT_ICE_CITY},
                                    {.marksGift = false, .fliesGift = true, .brightensGift = true}};
const ThemeTrait<BlockCardTexts> cards{{MAT_ICE_CITY},
                                       {.explanations = {{BoardBlock::BT_START, "map_start_9"}}}};

}  // namespace
