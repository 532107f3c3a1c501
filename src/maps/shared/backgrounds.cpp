// What the themes' backgrounds do while nothing happens, their music, and their light for a super play.
#include "data/records/effect_types.h"
#include "match/board/scenery.h"
#include "match/core/theme_trait.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

// No ability stands in two of these rows. What a row leaves out keeps the default of
// `BackgroundLook`, so the last one names no idle clip and only sets its flag.
const ThemeTrait<BackgroundLook> backgrounds[] = {
    {{MAT_HONGKONG, MAT_IDOL}, {.idle = "ingame_hongkong_A_idle"}},
    {{MAT_SPA, MAT_COLORFUL}, {.idle = "ingame_Hot_spring_A_idle"}},
    {{MAT_SWEET_LIFE}, {.idle = "ingame_sweety_A_idle"}},
    {{MAT_4TH}, {.idle = "ingame_4th_A_idle"}},
    {{MAT_SF}, {.opening = "ingame_map_start", .idle = "ingame_map_A_idle"}},
    {{MAT_MASQUERADE, MAT_MASQUERADE_EX}, {.idle = "ingame_map_A_idle"}},
    {{MAT_WEDDING, MAT_WEDDING_EX, MAT_TOY, MAT_TOY_EX, MAT_WESTERN, MAT_WESTERN_EX, MAT_STARWARS,
      MAT_STARWARS_EX, MAT_CAMP, MAT_CAMP_EX, MAT_DIVE, MAT_DIVE_EX, MAT_DRX, MAT_DRX_EX},
     {.reachesOverTheScreen = true}},
};

// Both rows let the music change with the match, but only MAT_SF names its own tracks; the
// masquerade maps keep the default ones.
const ThemeTrait<MapMusic> music[] = {
    {{MAT_SF},
     {.tracks = {"Sound/BGM_Ingame_masq_1", "Sound/BGM_Ingame_Sf_2", "Sound/BGM_Ingame_Sf_3",
                 "Sound/BGM_Ingame_Sf_4"},
      .changesWithTheMatch = true}},
    {{MAT_MASQUERADE, MAT_MASQUERADE_EX}, {.changesWithTheMatch = true}},
};

// The path is given by position, not by name, so it fills the first member of `SuperPlayLook`. A
// member put before that one would take the path instead.
const ThemeTrait<SuperPlayLook> superPlays[] = {
    {{MAT_CHAMPION}, {"Effect/Prefab/ingame/eff_champion_superplay_stage"}},
    {{MAT_LOST_CITY}, {"Effect/Prefab/ingame/eff_lostcity_superplay_stage"}},
};

}  // namespace
