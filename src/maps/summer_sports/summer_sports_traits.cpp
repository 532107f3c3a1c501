#include "data/records/effect_types.h"
#include "data/tables/data_manager.h"
#include "match/aiming/region_rules.h"
#include "match/board/prison_look.h"
#include "match/core/board_block.h"
#include "match/core/ingame_main.h"
#include "match/core/theme_trait.h"
#include "match/popups/block_card_texts.h"
#include "match/team_colors.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

// Cities on which the summer has raised the toll as often as it may.
std::vector<int32_t> cappedCities(const ingame_main& main) {
  constexpr int32_t summerRule = 8;
  const MAP_ABILITY_INFO* rule = tables().GetMapAbilityInfo(MAT_SUMMER_SPORTS, summerRule);
  if (!rule || rule->scriptList->empty() || rule->scriptList->front().args.size() < 2) return {};
  const int32_t cap = IsTeamMatch() ? rule->conditionValue2 : rule->conditionValue1;
  const int32_t step = std::atoi(rule->scriptList->front().args[1].c_str());
  std::vector<int32_t> capped;
  for (const auto& block : main._blocks) {
    const BUFF_INFO* buff = block->GetBuffControl().GetBuffByType(BUFF_TYPE::BFT_INCREASE_TOLL_BY_SUMMER);
    if (buff && cap != -1 && step > 0 && std::floor(buff->value / step) >= cap) capped.push_back(block->Id());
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
