/*
 * Sets the rules for choosing a region, the look of the prison and the start block's text on the
 * summer sports map. The region rules are given a function instead of a finished list, so the
 * barred cities can be worked out from the buffs the blocks carry when it is called.
 */
#include "data/records/effect_types.h"
#include "data/tables/data_manager.h"
#include "maps/shared/ability_rows.h"
#include "match/aiming/region_rules.h"
#include "match/board/prison_look.h"
#include "match/core/board_block.h"
#include "match/core/ingame_main.h"
#include "match/core/theme_trait.h"
#include "match/popups/block_card_texts.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

// Cities on which the summer has raised the toll as often as it may.
std::vector<int32_t> cappedCities(const ingame_main& main) {
  constexpr int32_t summerRule = 8;
  const MAP_ABILITY_INFO* rule = tables().GetMapAbilityInfo(MAT_SUMMER_SPORTS, summerRule);
  if (!rule) return {};
  const int32_t cap = limitOf(*rule), step = wholeArgument(*rule, 1);
  // A cap of -1 bars no city, and turning away a step below 1 keeps the division below from a zero
  // divisor.
  if (cap == -1 || step < 1) return {};
  std::vector<int32_t> capped;
  for (const auto& block : main._blocks) {
    const BUFF_INFO* buff = block->GetBuffControl().GetBuffByType(BUFF_TYPE::BFT_INCREASE_TOLL_BY_SUMMER);
    // With a step of 50 and a cap of 3, a buff of 149 counts as 2 raises and leaves the city open,
    // while 150 counts as 3 and bars it.
    if (buff && std::floor(buff->value / step) >= cap) capped.push_back(block->Id());
  }
  return capped;
}

const ThemeTrait<RegionRules> regions{{MAT_SUMMER_SPORTS},
                                      {.colors = RegionRules::Colors::always,
                                       .barredCities = cappedCities,
                                       .takesBlocks = true,
                                       .prompt = "summer_map_region_select"}};
const ThemeTrait<PrisonLook> prison{{MAT_SUMMER_SPORTS}, {.hasFisher = true}};
const ThemeTrait<BlockCardTexts> cards{{MAT_SUMMER_SPORTS},
                                       {.explanations = {{BoardBlock::BT_START, "map_desc_aqua_start"}}}};

}  // namespace
