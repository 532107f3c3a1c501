#include "data/records/effect_types.h"
#include "match/aiming/region_rules.h"
#include "match/board/prison_look.h"
#include "match/core/theme_trait.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<RegionRules> regions{{MAT_IDOL},
                                      {.choice = RegionRules::Choice::ownBlock, .takesBlocks = true}};
const ThemeTrait<PrisonLook> prison{{MAT_IDOL},
                                    {.object = "block_ani/ingame_object_prison_champion",
                                     .prefix = "ingame_object_prison_champion_",
                                     .lockAgain = "lock",
                                     .unlockEffect = "block_ani/eff_champion_prison_unlock"}};

}  // namespace
