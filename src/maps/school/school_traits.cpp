/*
 * Registers two records under MAT_SCHOOL: the effect shown for raised tolls, and
 * MACT_UNLIMITED_POWER as the condition type of the late donation.
 */
#include "data/records/effect_types.h"
#include "maps/shared/ability_rows.h"
#include "match/buffs/buff_reactions.h"
#include "match/core/theme_trait.h"
#include "match/popups/late_donation.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<BuffLooks> buffs{{MAT_SCHOOL}, {.tollUp = {{"Effect/Prefab/skill/eff_winter_tollup", 3}}}};
const ThemeTrait<LateDonation> exams{{MAT_SCHOOL}, {.conditionType = MACT_UNLIMITED_POWER}};

}  // namespace
