#include "data/records/effect_types.h"
#include "maps/shared/card_offers.h"
#include "match/board/prison_look.h"
#include "match/core/theme_trait.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<PrisonLook> prison{{MAT_DESERT}, {.hasCages = true}};
const ThemeTrait<TarotLook> tarots{{MAT_DESERT},
                                   {.look = "INGAME_POPUP_DESERT_SELECT",
                                    .title = "desert_tarot_title",
                                    .helping = {"theme/sun", "theme/pyramid"},
                                    .harming = {"effects/wind", "effects/snake"}}};

}  // namespace
