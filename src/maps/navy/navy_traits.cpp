/*
 * Gives the navy map its own counter on the player panel and its own explanations on the cards of
 * the good and the bad cross, as entries that shared code reads.
 */
#include "data/records/effect_types.h"
#include "match/core/board_block.h"
#include "match/core/theme_trait.h"
#include "match/hud/hud_look.h"
#include "match/popups/block_card_texts.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<HudLook> hud{{MAT_NAVY}, {.gradeCounter = "TollBonusInfo"}};
const ThemeTrait<BlockCardTexts> cards{
    {MAT_NAVY},
    {.explanations = {{BoardBlock::BT_GOOD_CROSS, "pirate_luckyroad0_popup"},
                      {BoardBlock::BT_BAD_CROSS, "pirate_curseroad0_popup"}}}};

}  // namespace
