#include "data/records/effect_types.h"
#include "data/tables/data_manager.h"
#include "match/aiming/region_rules.h"
#include "match/core/board_block.h"
#include "match/core/theme_trait.h"
#include "match/popups/block_card_texts.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

std::vector<int32_t> barredCities(const ingame_main& main) {
  constexpr int32_t needsOwner = 59;
  return tables().GetMapAbilityInfo(MAT_WINTER, needsOwner) ? citiesOfEmptyColors(main)
                                                            : std::vector<int32_t>();
}

const ThemeTrait<RegionRules> regions{{MAT_WINTER},
                                      {.choice = RegionRules::Choice::ownBlock,
                                       .colors = RegionRules::Colors::whenAskedForRegion,
                                       .barredCities = barredCities,
                                       .takesBlocks = true,
                                       .prompt = "winter_select_city_desc"}};
const ThemeTrait<BlockCardTexts> cards{
    {MAT_WINTER}, {.explanations = {{BoardBlock::BT_START, "pop_winter_start_block_desc"}}}};

}  // namespace
