#include "data/records/effect_types.h"
#include "match/aiming/region_rules.h"
#include "match/board/board_habits.h"
#include "match/board/prison_look.h"
#include "match/core/map_rules.h"
#include "match/core/theme_trait.h"
#include "match/hud/hud_look.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<PrisonLook> prison{
    {MAT_GHOST_CITY},
    {.object = "block_ani/INGAME_OBJECT_PRISON_GHOSTCITY", .prefix = "ingame_object_prison_ghostcity_"}};
const ThemeTrait<PrisonLook> dungeon{
    {MAT_CASTLE},
    {.object = "block_ani/INGAME_OBJECT_PRISON_GHOSTCITY", .prefix = "ingame_object_prison_monster2_"}};
const ThemeTrait<BoardHabits> board{{MAT_GHOST_CITY, MAT_CASTLE},
                                    {.marksGift = false, .fliesGift = true, .isGiftAwaited = true}};
const ThemeTrait<MapRules> rules{{MAT_GHOST_CITY, MAT_CASTLE},
                                 {.hasPlainCrossings = true, .hasStrictCrossings = true}};
const ThemeTrait<HudLook> hud{{MAT_GHOST_CITY, MAT_CASTLE}, {.countsCharms = true}};
const ThemeTrait<RegionRules> regions{{MAT_GHOST_CITY, MAT_CASTLE},
                                      {.choice = RegionRules::Choice::ownBlock,
                                       .takesBlocks = true,
                                       .seconds = &MAP_LOGIC_INFO::charmBlockSelectTime,
                                       .hasFrame = false}};

}  // namespace
