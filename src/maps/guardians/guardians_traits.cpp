#include "data/records/effect_types.h"
#include "match/core/board_block.h"
#include "match/core/theme_trait.h"
#include "match/popups/block_card_texts.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<BlockCardTexts> cards{{MAT_4GUARDIAN, MAT_4GUARDIAN_EX},
                                       {.explanations = {{BoardBlock::BT_START, "4g_start_block_info"}}}};

}  // namespace
