#include "data/records/effect_types.h"
#include "match/board/board_habits.h"
#include "match/buffs/buff_reactions.h"
#include "match/core/board_block.h"
#include "match/core/theme_trait.h"
#include "match/popups/block_card_texts.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<BoardHabits> board{{MAT_CIRCUS}, {.colorsByOrder = true}};
const ThemeTrait<BlockCardTexts> cards{
    {MAT_CIRCUS},
    {.explanations = {{BoardBlock::BT_START, "map_circus_start_block_info_desc"},
                      {BoardBlock::BT_PRISON, "map_circus_jail_block_info_desc"}}}};
const ThemeTrait<BuffLooks> buffs{{MAT_CIRCUS}, {.tollUp = {{"Effect/Prefab/map/eff_toll_increase", 3}}}};

}  // namespace
