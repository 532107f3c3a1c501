#include "data/records/effect_types.h"
#include "match/buffs/buff_reactions.h"
#include "match/core/board_block.h"
#include "match/core/theme_trait.h"
#include "match/pieces/music_turns.h"
#include "match/popups/block_card_texts.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<MusicTurns> music{
    {MAT_BEACH}, {.thirdTrackAt = {19, MusicTurns::lateCycles}, .resumesThirdTrack = false}};
const ThemeTrait<BlockCardTexts> cards{{MAT_BEACH},
                                       {.explanations = {{BoardBlock::BT_START, "beach_map_start_desc"},
                                                         {BoardBlock::BT_PRISON, "beach_map_jail_desc"}}}};
const ThemeTrait<BuffLooks> buffs{{MAT_BEACH}, {.tollUp = {{"Effect/Prefab/skill/eff_winter_2_tollup", 3}}}};

}  // namespace
