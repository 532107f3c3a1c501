/*
 * Sets three switches for maps of the MAT_5TH kind: the look of the gold cow, the music and the
 * block cards.
 */
#include "data/records/effect_types.h"
#include "match/core/gold_cow.h"
#include "match/core/theme_trait.h"
#include "match/pieces/music_turns.h"
#include "match/popups/block_card_texts.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<GoldCowLook> cow{{MAT_5TH}, {.isCake = true}};
const ThemeTrait<MusicTurns> music{{MAT_5TH}, {.thirdTrackAt = {18}}};
const ThemeTrait<BlockCardTexts> cards{{MAT_5TH}, {.startsAreBases = true}};

}  // namespace
