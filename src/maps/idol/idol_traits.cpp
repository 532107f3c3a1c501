/*
 * Registers the region rules of the idol map, with the choice ownBlock and takesBlocks switched
 * on.
 */
#include "data/records/effect_types.h"
#include "match/aiming/region_rules.h"
#include "match/core/theme_trait.h"

namespace {

using enum MAP_ABILITY_TYPE::Type;

const ThemeTrait<RegionRules> regions{{MAT_IDOL},
                                      {.choice = RegionRules::Choice::ownBlock, .takesBlocks = true}};

}  // namespace
