#include "data/records/effect_types.h"
#include "match/board/prison_look.h"
#include "match/core/theme_trait.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<PrisonLook> prison{{MAT_DESERT}, {.hasCages = true}};

}  // namespace
