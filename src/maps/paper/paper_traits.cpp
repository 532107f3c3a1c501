/*
 * Lets a player on the paper map choose among own blocks, and names the map's effects for a raised
 * toll and for the curtain call, all as entries for shared code.
 */
#include "data/records/effect_types.h"
#include "match/aiming/region_rules.h"
#include "match/buffs/buff_reactions.h"
#include "match/core/theme_trait.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<RegionRules> regions{{MAT_PAPER},
                                      {.choice = RegionRules::Choice::ownBlock, .takesBlocks = true}};
const ThemeTrait<BuffLooks> buffs{{MAT_PAPER},
                                  {.tollUp = {{"Effect/Prefab/ingame/eff_paperCity_tollup", 1}},
                                   .curtainCall = {{"eff_paper_curtain_call"}}}};

}  // namespace
