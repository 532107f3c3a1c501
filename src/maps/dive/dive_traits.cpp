/*
 * Declares how both lagoon abilities differ in the shared parts of the match: their region rules,
 * their toast and the text on a diving board's card.
 */
#include "data/records/effect_types.h"
#include "match/aiming/region_rules.h"
#include "match/core/board_block.h"
#include "match/core/theme_trait.h"
#include "match/hud/hud_look.h"
#include "match/popups/block_card_texts.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<RegionRules> regions{{MAT_DIVE, MAT_DIVE_EX}, {.takesBlocks = true, .mayCancelStart = true}};
// DivePresenter looks this flag up by popup type before it shows a server text as a toast.
const ThemeTrait<HudLook> hud{{MAT_DIVE, MAT_DIVE_EX}, {.hasToast = true}};
const ThemeTrait<BlockCardTexts> cards{{MAT_DIVE, MAT_DIVE_EX},
                                       {.explanations = {{BoardBlock::BT_DIVING_BOARD, "dive_board_desc"}}}};

}  // namespace
