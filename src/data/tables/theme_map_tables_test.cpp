#include "data/tables/theme_map_tables.h"

#include "data/records/rows_map.h"
#include "data/tables/test_tables.h"

namespace {

struct ThemeMapTablesTest : TablesTest {};

TEST_F(ThemeMapTablesTest, QuestGroupsHaveAHighestLevel) {
  tables.put("map_quest_data", "_id | _group | _groupLevel",
             {"1 | 1 | 2", "2 | 1 | 3", "4 | 1 | 1", "3 | 2 | -5"});
  for (const auto [group, level] : {std::pair{1, 3}, {2, -1}, {3, -1}})
    EXPECT_EQ(store.GetMapQuestGroupMaxLevelData(group), level);
}

}  // namespace
