/*
 * Registers what the general match code looks up for both kinds of wedding map: the text of the
 * start block, the toll effects, the rules for picking a block and the buffs that messages wait
 * for. It holds no state, and the same cause test serves the picking and the waiting.
 */
#include "data/records/effect_types.h"
#include "data/records/rows_theme_ability.h"
#include "data/tables/data_manager.h"
#include "match/aiming/region_rules.h"
#include "match/buffs/buff_reactions.h"
#include "match/core/board_block.h"
#include "match/core/buff_waits.h"
#include "match/core/causes.h"
#include "match/core/theme_trait.h"
#include "match/popups/block_card_texts.h"
#include "net/messages/match_buffs.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

bool isOfWedding(int32_t causeId) {
  return causeId >= Define::START_WEDDING_IDX_FOR_CAUSE && causeId <= Define::END_WEDDING_IDX_FOR_CAUSE;
}

bool isWaitedFor(const P_GC_ADD_BUFF_TO_BLOCK& p) {
  if (!isOfWedding(p.causeType)) return false;
  // Taking the cause of ability 0 off a cause gives back the ability's id; one without a row is
  // not waited for.
  const auto* ability = tables().WeddingAbilityDatas.find(p.causeType - cause::weddingAbility(0));
  return ability && ability->waitBlockBuff;
}

const ThemeTrait<BlockCardTexts> cards{{MAT_WEDDING, MAT_WEDDING_EX},
                                       {.explanations = {{BoardBlock::BT_START, "start_weddding_desc"}}}};
const ThemeTrait<BuffLooks> buffs{{MAT_WEDDING, MAT_WEDDING_EX},
                                  {.tollUp = {{"Effect/Prefab/ingame/eff_wedding_tollup", 3}},
                                   .anyTollUp = {{"Effect/Prefab/ingame/eff_wedding_tollup", 3}}}};
const ThemeTrait<RegionRules> regions{
    {MAT_WEDDING, MAT_WEDDING_EX}, {.takesBlocks = true, .isAskedByButton = true, .isOfButton = isOfWedding}};
const ThemeTrait<BuffWaits> waits{{MAT_WEDDING, MAT_WEDDING_EX}, {.holdsMessages = isWaitedFor}};

}  // namespace
