/*
 * Fits the shared music, tarot and buff code to MAT_SF by registering a record for each. Two of
 * the records carry functions instead of fixed values, because their answer depends on the
 * `MapPhase` of the running match: the note on a card goes away once a side rules, and the effect
 * for raised tolls follows the ruler.
 */
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_map.h"
#include "maps/shared/card_offers.h"
#include "maps/shared/map_phase.h"
#include "match/buffs/buff_reactions.h"
#include "match/core/theme_trait.h"
#include "match/pieces/music_turns.h"
#include "text/text_of.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<MusicTurns> music{{MAT_SF}, {.thirdTrackAt = {}, .resumesThirdTrack = false}};

// Until one of them rules, each card serves a side.
std::string sideOf(const ingame_main& main, const TAROT_DATA& card) {
  if (main.notes<MapPhase>().IsNextMapPhase()) return {};
  return text::of(isHelping(card) ? "sf_rebels" : "sf_tycoon");
}
// The look isn't empty, which is what switches on the shared tarot theme. Of each pair of icons
// the first is for "card01" and the second for all other cards.
const ThemeTrait<TarotLook> tarots{{MAT_SF},
                                   {.look = "INGAME_POPUP_SF_SELECT",
                                    .title = "sf_tarot_title",
                                    .helping = {"theme/rocket", "effects/bolt"},
                                    .harming = {"theme/robot", "effects/beam"},
                                    .note = sideOf}};

// Tests for MIDAS alone, so any other value of `_eForce` gets the second effect.
const char* tollUpOfRuler(const ingame_main& main) {
  return main.notes<MapPhase>()._eForce == MapPhase::MIDAS ? "Effect/Prefab/skill/eff_sf_tollup_B"
                                                           : "Effect/Prefab/skill/eff_sf_tollup_C";
}
const ThemeTrait<BuffLooks> buffs{{MAT_SF}, {.rulerTollUp = tollUpOfRuler}};

}  // namespace
