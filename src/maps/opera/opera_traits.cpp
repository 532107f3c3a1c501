// The opera house and the nutcracker's stage: on some blocks the player draws one of two tarots.
#include "data/records/effect_types.h"
#include "maps/shared/card_offers.h"
#include "match/aiming/region_rules.h"
#include "match/board/board_habits.h"
#include "match/buffs/buff_reactions.h"
#include "match/core/theme_trait.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

// Both stages share the habits of the board and the rules of choice; what differs is told in
// separate entries.
const ThemeTrait<BoardHabits> board{{MAT_OPERA, MAT_NUTCRACKER}, {.fliesGift = true}};
// The choice is between free cities and own ones, and blocks can be chosen as well.
const ThemeTrait<RegionRules> regions{{MAT_OPERA, MAT_NUTCRACKER},
                                      {.choice = RegionRules::Choice::freeOrOwnCity, .takesBlocks = true}};
// The curtain call has an effect of its own on each stage, so the two maps cannot share one entry.
const ThemeTrait<BuffLooks> buffs{{MAT_OPERA}, {.curtainCall = {{"eff_opera_curtain_call"}}}};
const ThemeTrait<BuffLooks> nutcrackerBuffs{{MAT_NUTCRACKER}, {.curtainCall = {{"eff_opera2_curtain_call"}}}};
// Two sets of five figures keep the helping tarots apart from the harming ones; both maps use the
// same card.
const ThemeTrait<TarotLook> tarots{
    {MAT_OPERA, MAT_NUTCRACKER},
    {.look = "INGAME_TAROTCARD2",
     .helping = {"theme/sun", "common/ico_crown", "effects/wing", "effects/wand", "common/ico_star"},
     .harming = {"theme/moon", "theme/mask", "effects/bolt", "effects/snake", "effects/ghost"}}};

}  // namespace
