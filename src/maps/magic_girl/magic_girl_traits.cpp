/*
 * Registers two traits of the magic girl map. Both toll effects, tollUp and signTollUp, use the
 * same prefab with the same number, and the card of the start block gets its own explanation.
 */
#include "data/records/effect_types.h"
#include "match/buffs/buff_reactions.h"
#include "match/core/board_block.h"
#include "match/core/theme_trait.h"
#include "match/popups/block_card_texts.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<BuffLooks> buffs{{MAT_MAGIC_GIRL},
                                  {.tollUp = {{"Effect/Prefab/map/eff_toll_increase_IdolLive", 3}},
                                   .signTollUp = {{"Effect/Prefab/map/eff_toll_increase_IdolLive", 3}}}};
const ThemeTrait<BlockCardTexts> cards{
    {MAT_MAGIC_GIRL}, {.explanations = {{BoardBlock::BT_START, "magic_girl_start_block_desc"}}}};

}  // namespace
