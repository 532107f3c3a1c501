#include "data/records/effect_types.h"
#include "match/core/gold_cow.h"
#include "match/core/theme_trait.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<GoldCowLook> cow{{MAT_5TH}, {.isCake = true}};

}  // namespace
