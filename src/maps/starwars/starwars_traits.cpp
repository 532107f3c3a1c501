/*
 * Gives the maps MAT_STARWARS and MAT_STARWARS_EX a HUD with a toast and their own explanation
 * text for the start block.
 */
#include "data/records/effect_types.h"
#include "match/core/board_block.h"
#include "match/core/theme_trait.h"
#include "match/hud/hud_look.h"
#include "match/popups/block_card_texts.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<HudLook> hud{{MAT_STARWARS, MAT_STARWARS_EX}, {.hasToast = true}};
const ThemeTrait<BlockCardTexts> cards{
    {MAT_STARWARS, MAT_STARWARS_EX}, {.explanations = {{BoardBlock::BT_START, "starwars_start_block_desc"}}}};

}  // namespace
