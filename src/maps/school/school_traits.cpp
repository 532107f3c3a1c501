#include "data/records/effect_types.h"
#include "match/buffs/buff_reactions.h"
#include "match/core/theme_trait.h"
#include "match/popups/late_donation.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<BuffLooks> buffs{{MAT_SCHOOL}, {.tollUp = {{"Effect/Prefab/skill/eff_winter_tollup", 3}}}};
constexpr int32_t byRoundsLeft = 30;
const ThemeTrait<LateDonation> exams{{MAT_SCHOOL}, {.conditionType = byRoundsLeft}};

}  // namespace
