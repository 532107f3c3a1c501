/*
 * Gives both Dr. X maps their fixed data: the text on the start block's card, a map rule and the
 * title of the stakes. These are constants at namespace scope, without functions.
 */
#include "data/records/effect_types.h"
#include "match/core/board_block.h"
#include "match/core/map_rules.h"
#include "match/core/theme_trait.h"
#include "match/hud/hud_look.h"
#include "match/popups/block_card_texts.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<BlockCardTexts> cards{{MAT_DRX, MAT_DRX_EX},
                                       {.explanations = {{BoardBlock::BT_START, "drx_start_block_desc"}}}};
const ThemeTrait<MapRules> rules{{MAT_DRX, MAT_DRX_EX}, {.paysBackSafe = true}};
const ThemeTrait<HudLook> hud{{MAT_DRX, MAT_DRX_EX}, {.stakesTitle = "drx_temporary_safe"}};

}  // namespace
