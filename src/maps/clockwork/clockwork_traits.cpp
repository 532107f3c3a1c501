#include "data/records/effect_types.h"
#include "match/aiming/region_rules.h"
#include "match/core/board_block.h"
#include "match/core/theme_trait.h"
#include "match/popups/block_card_texts.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<RegionRules> regions{{MAT_8TH, MAT_8TH_EX},
                                      {.choice = RegionRules::Choice::ownBlock, .takesBlocks = true}};
const ThemeTrait<BlockCardTexts> cards{{MAT_8TH, MAT_8TH_EX},
                                       {.explanations = {{BoardBlock::BT_START, "8th_start_block_info"}}}};

}  // namespace
