#include "data/records/effect_types.h"
#include "match/core/theme_trait.h"
#include "match/hud/hud_look.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<MusicTurns> music{{MAT_SF}, {.thirdTrackAt = {}, .resumesThirdTrack = false}};

}  // namespace
