#include "data/records/effect_types.h"
#include "match/aiming/region_rules.h"
#include "match/core/board_block.h"
#include "match/core/theme_trait.h"
#include "match/popups/block_card_texts.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<RegionRules> regions{{MAT_AQUA_CRASH},
                                      {.choice = RegionRules::Choice::freeOrOwnCity, .takesBlocks = true}};
const ThemeTrait<BlockCardTexts> cards{
    {MAT_AQUA_CRASH}, {.explanations = {{BoardBlock::BT_SELECT_TELEPORT, "bubble_map_ability_desc_2"}}}};

}  // namespace
