/*
 * Gives fairy tale maps the rule of fairy turns and one shared effect for both kinds of raised
 * toll; it is data alone, with no code to run.
 */
#include "data/records/effect_types.h"
#include "match/buffs/buff_reactions.h"
#include "match/core/map_rules.h"
#include "match/core/theme_trait.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<MapRules> rules{{MAT_FAIRY_TALE}, {.hasFairyTurns = true}};

const ThemeTrait<BuffLooks> buffs{{MAT_FAIRY_TALE},
                                  {.tollUp = {{"Effect/Prefab/ingame/eff_Fairy_tollup", 3}},
                                   .taleTollUp = {{"Effect/Prefab/ingame/eff_Fairy_tollup", 3}}}};

}  // namespace
