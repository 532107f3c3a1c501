#include "data/records/effect_types.h"
#include "match/aiming/region_rules.h"
#include "match/buffs/buff_reactions.h"
#include "match/core/theme_trait.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<BuffLooks> buffs{{MAT_PIRATE_ROULETTE, MAT_PIRATE_ROULETTE_EX},
                                  {.tollUp = {{"Effect/Prefab/ingame/eff_roulette_tollup", 3}}}};
const ThemeTrait<RegionRules> regions{{MAT_PIRATE_ROULETTE, MAT_PIRATE_ROULETTE_EX}, {.takesBlocks = true}};

}  // namespace
