/*
 * Checks which maps are offered at levels around the edges of their ranges, and how a season is
 * found through a map's rules and its abilities.
 */
#include "data/tables/map_tables.h"

#include <gmock/gmock.h>

#include "data/tables/test_tables.h"

namespace {

using testing::ElementsAre;

struct MapTablesTest : TablesTest {};

TEST_F(MapTablesTest, MapsAreOfferedByLevel) {
  // Map 3 has the lower level 0 and must never appear; map 4 has an upper level below its lower
  // one, which state 1 ignores.
  tables.put("map_prob", "index | levels | state",
             {"1 | 1;5 | 2", "2 | 3; | 2", "3 | 0;9 | 1", "4 | 4;1 | 1", "5 | 7 | 2", "6 | 1;1 | 2"});
  EXPECT_THAT(store.GetMapList(), ElementsAre(1, 2, 3, 4, 5, 6));
  EXPECT_THAT(store.GetDefaultMapList(1), ElementsAre(1, 6));
  for (const int level : {4, 5}) EXPECT_THAT(store.GetDefaultMapList(level), ElementsAre(1, 2, 4));
  EXPECT_THAT(store.GetDefaultMapList(6), ElementsAre(2, 4));
}

TEST_F(MapTablesTest, AbilitiesTellTheSeason) {
  tables.put("map_logic_info", "mapID | mapAbilityID", {"1 | 12", "2 | 13"});
  EXPECT_EQ(store.GetMapSeason(1), 0);
  // Condition 143 stands twice, so the expected 2 also shows that the first row wins.
  tables.put("map_ability_12", "conditionType | conditionValue1", {"5 | 1", "143 | 2", "143 | 3"});
  EXPECT_EQ(store.GetMapSeason(1), 2) << "a file that comes later is found";
  EXPECT_EQ(store.GetMapSeason(2), 0);
  EXPECT_EQ(store.GetMapSeason(9), 0);
}

}  // namespace
