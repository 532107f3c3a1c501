/*
 * Finds the map ability id by which themeTrait() picks a map's values.
 */
#include "match/core/theme_trait.h"

#include "data/records/rows_map.h"
#include "match/core/ingame_main.h"

int32_t mapAbilityOf(const ingame_main& main) { return main.MapLogicInfo().mapAbilityID; }
