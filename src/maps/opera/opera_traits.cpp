#include "data/records/effect_types.h"
#include "match/aiming/region_rules.h"
#include "match/board/board_habits.h"
#include "match/buffs/buff_reactions.h"
#include "match/core/theme_trait.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<BoardHabits> board{{MAT_OPERA, MAT_NUTCRACKER}, {.fliesGift = true}};
const ThemeTrait<RegionRules> regions{{MAT_OPERA, MAT_NUTCRACKER},
                                      {.choice = RegionRules::Choice::freeOrOwnCity, .takesBlocks = true}};
const ThemeTrait<BuffLooks> buffs{{MAT_OPERA}, {.curtainCall = {{"eff_opera_curtain_call"}}}};
const ThemeTrait<BuffLooks> nutcrackerBuffs{{MAT_NUTCRACKER}, {.curtainCall = {{"eff_opera2_curtain_call"}}}};

}  // namespace
