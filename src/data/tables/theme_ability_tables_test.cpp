#include "data/tables/theme_ability_tables.h"

#include "data/records/rows_theme_ability.h"
#include "data/tables/test_tables.h"

namespace {

struct ThemeAbilityTablesTest : TablesTest {};

TEST_F(ThemeAbilityTablesTest, WesternWeaponsAndMarksBelongToSeasons) {
  tables.put("map_western_weapon", "season | id | type | level",
             {"1 | 1 | 0 | 1", "1 | 2 | 3 | 1", "1 | 3 | 3 | 2", "2 | 4 | 3 | 1"});
  EXPECT_EQ(store.GetWesternWeapons(1, 1).size(), 1u);
  EXPECT_EQ(store.GetWesternWeapon(1, 1)->type, 0);
  EXPECT_EQ(store.GetWesternWeapon(2, 1), nullptr);

  tables.put("map_western_mark", "season | id | type", {"1 | 8 | 4"});
  EXPECT_EQ(store.GetWesternMark(1, 8)->type, 4);
  EXPECT_EQ(store.GetWesternMark(2, 8), nullptr);
}

TEST_F(ThemeAbilityTablesTest, ClockworkAbilitiesBelongToSeasons) {
  tables.put("8th_data", "abilityId", {"99", "100", "199", "200"});
  EXPECT_EQ(store.GetClockworkAbilityDatas(1).size(), 2u);
}

}  // namespace
