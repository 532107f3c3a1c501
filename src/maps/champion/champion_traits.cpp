/*
 * Gives the championship map its differences from the common rules as plain data. Each constant
 * ties a set of values to one or more map abilities, and shared match code is to read them from
 * there, so this map needs no class of its own here.
 */
#include "data/records/effect_types.h"
#include "match/aiming/region_rules.h"
#include "match/board/board_habits.h"
#include "match/board/prison_look.h"
#include "match/core/board_block.h"
#include "match/core/theme_trait.h"
#include "match/popups/block_card_texts.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

// The idols' stadium has the same prison.
const ThemeTrait<PrisonLook> prison{{MAT_CHAMPION, MAT_IDOL},
                                    {.object = "block_ani/ingame_object_prison_champion",
                                     .prefix = "ingame_object_prison_champion_",
                                     .lockAgain = "lock",
                                     .unlockEffect = "block_ani/eff_champion_prison_unlock"}};
// The gift on this map flies and brightens but is not marked.
const ThemeTrait<BoardHabits> board{{MAT_CHAMPION},
                                    {.lightsChoices = true,
                                     .placesAsChosen = true,
                                     .marksGift = false,
                                     .fliesGift = true,
                                     .brightensGift = true}};
// The time to choose is given as a pointer to a field of MAP_LOGIC_INFO and not as a number, so it
// follows the map's data.
const ThemeTrait<RegionRules> regions{{MAT_CHAMPION},
                                      {.choice = RegionRules::Choice::freeOrOwnCity,
                                       .takesBlocks = true,
                                       .seconds = &MAP_LOGIC_INFO::teleportBlockSelectTime,
                                       .prompt = "champion_map_ability_desc_2"}};
const ThemeTrait<BlockCardTexts> cards{{MAT_CHAMPION},
                                       {.explanations = {{BoardBlock::BT_START, "map_start_8"}}}};

}  // namespace
