#include "data/records/effect_types.h"
#include "match/buffs/buff_reactions.h"
#include "match/core/theme_trait.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<BuffLooks> buffs{{MAT_RPG}, {.tollUp = {{"Effect/Prefab/map/eff_6th_toll_increase", 3}}}};

}  // namespace
