#include "data/records/effect_types.h"
#include "match/core/board_block.h"
#include "match/core/map_rules.h"
#include "match/core/theme_trait.h"
#include "match/popups/block_card_texts.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<BlockCardTexts> cards{
    {MAT_PHANTOM, MAT_PHANTOM_EX}, {.explanations = {{BoardBlock::BT_START, "special_block_phantom_desc"}}}};
const ThemeTrait<MapRules> rules{{MAT_PHANTOM, MAT_PHANTOM_EX}, {.freeBlocksKeepGrade = true}};

}  // namespace
