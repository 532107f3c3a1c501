/*
 * Fits the shared match screens to the mystery mansion by data alone: the prison block gets its
 * own object, clip prefix and lock clips, the player panel its own counter, and the prison's card
 * an explanation. Nothing here runs by itself; shared code reads these entries for this map type.
 */
#include "data/records/effect_types.h"
#include "match/board/prison_look.h"
#include "match/core/board_block.h"
#include "match/core/theme_trait.h"
#include "match/hud/hud_look.h"
#include "match/popups/block_card_texts.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<PrisonLook> prison{{MAT_MYSTERY_MANSION},
                                    {.object = "block_ani/ingame_object_prison_mystery",
                                     .prefix = "ingame_object_prison_mystery_",
                                     .lock = "lock_supermoon",
                                     .lockAgain = "lock",
                                     .scalesPiece = true,
                                     .unscalesAtFirstStep = true}};
const ThemeTrait<HudLook> hud{{MAT_MYSTERY_MANSION}, {.gradeCounter = "mystery_info"}};
const ThemeTrait<BlockCardTexts> cards{{MAT_MYSTERY_MANSION},
                                       {.explanations = {{BoardBlock::BT_PRISON, "Mystery_special2_popup"}}}};

}  // namespace
