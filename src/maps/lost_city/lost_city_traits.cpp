/*
 * Registers the traits of the lost city map: the look of its prison, its board habits, its map
 * rules and its region rules. They are constants without logic, each tied to the map by its type.
 */
#include "data/records/effect_types.h"
#include "match/aiming/region_rules.h"
#include "match/board/board_habits.h"
#include "match/board/prison_look.h"
#include "match/core/map_rules.h"
#include "match/core/theme_trait.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<PrisonLook> prison{{MAT_LOST_CITY},
                                    {.object = "block_ani/INGAME_OBJECT_PRISON_LOSTCITY",
                                     .prefix = "ingame_object_prison_lostcity_",
                                     .scalesPiece = true}};
// Named initializers must follow the order in which BoardHabits declares its fields, and fields
// left out keep their defaults.
const ThemeTrait<BoardHabits> board{{MAT_LOST_CITY},
                                    {.lightsChoices = true,
                                     .placesAsChosen = true,
                                     .dropSound = "FX_Lostcity_Dropitem",
                                     .marksGift = false,
                                     .fliesGift = true,
                                     .brightensGift = true}};
const ThemeTrait<MapRules> rules{{MAT_LOST_CITY}, {.hasPlainCrossings = true, .hasStrictCrossings = true}};
// The choice differs from that of the idol map, which uses ownBlock.
const ThemeTrait<RegionRules> regions{{MAT_LOST_CITY},
                                      {.choice = RegionRules::Choice::freeOrOwnCity, .takesBlocks = true}};

}  // namespace
