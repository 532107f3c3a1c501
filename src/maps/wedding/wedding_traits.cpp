#include "data/records/effect_types.h"
#include "match/aiming/region_rules.h"
#include "match/buffs/buff_reactions.h"
#include "match/core/board_block.h"
#include "match/core/theme_trait.h"
#include "match/popups/block_card_texts.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<BlockCardTexts> cards{{MAT_WEDDING, MAT_WEDDING_EX},
                                       {.explanations = {{BoardBlock::BT_START, "start_weddding_desc"}}}};
const ThemeTrait<BuffLooks> buffs{{MAT_WEDDING, MAT_WEDDING_EX},
                                  {.tollUp = {{"Effect/Prefab/ingame/eff_wedding_tollup", 3}},
                                   .anyTollUp = {{"Effect/Prefab/ingame/eff_wedding_tollup", 3}}}};
const ThemeTrait<RegionRules> regions{{MAT_WEDDING, MAT_WEDDING_EX},
                                      {.takesBlocks = true, .isAskedByButton = true}};

}  // namespace
