/*
 * Describes how maps of the MAT_4TH kind differ from others, as data for the shared code on the
 * board, rules, region choice, buffs and tarot cards. The one function here writes the note on a
 * tarot card.
 */
#include "data/records/effect_types.h"
#include "data/records/rows_map.h"
#include "data/records/rows_theme_map.h"
#include "maps/shared/card_offers.h"
#include "match/aiming/region_rules.h"
#include "match/board/board_habits.h"
#include "match/buffs/buff_reactions.h"
#include "match/core/map_rules.h"
#include "match/core/theme_trait.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<BoardHabits> board{{MAT_4TH}, {.placesAsChosen = true, .givesByCoin = true}};
const ThemeTrait<MapRules> rules{{MAT_4TH}, {.hasStrictCrossings = true, .bankSharesTax = true}};
// The time is given as a member of MAP_LOGIC_INFO, not as a number, so it is read from the map's
// row.
const ThemeTrait<RegionRules> regions{{MAT_4TH},
                                      {.choice = RegionRules::Choice::freeOrOwnCity,
                                       .takesBlocks = true,
                                       .seconds = &MAP_LOGIC_INFO::charmBlockSelectTime,
                                       .keepsCharmOpen = true}};
const ThemeTrait<BuffLooks> buffs{{MAT_4TH}, {.curtainCall = {{"eff_opera2_curtain_call"}}}};

std::string signsOf(const ingame_main&, const TAROT_DATA& card) {
  // Drops the sign, so -3 reads "3". Widening to 64 bits comes first because the lowest 32-bit
  // number has no positive partner in 32 bits.
  return std::to_string(std::abs(int64_t{card.defaultIndex}));
}
const ThemeTrait<TarotLook> tarots{{MAT_4TH},
                                   {.look = "INGAME_POPUP_4TH_SELECT",
                                    .title = "fourth_tarot_title",
                                    .helping = {"common/ico_star", "theme/cake"},
                                    .harming = {"theme/moon", "effects/wind"},
                                    .note = signsOf}};

}  // namespace
