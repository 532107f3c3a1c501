#include "data/records/effect_types.h"
#include "match/aiming/region_rules.h"
#include "match/board/prison_look.h"
#include "match/core/theme_trait.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<RegionRules> regions{{MAT_COLORFUL},
                                      {.choice = RegionRules::Choice::ownBlock, .takesBlocks = true}};
const ThemeTrait<PrisonLook> prison{{MAT_COLORFUL},
                                    {.object = "block_ani/INGAME_OBJECT_PRISON_COLORFUL/main"}};

}  // namespace
