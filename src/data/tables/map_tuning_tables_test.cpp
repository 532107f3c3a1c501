/*
 * Checks the value of a block ability for levels inside and outside its list, the choice of
 * selectable abilities, and the order of a landmark's stages.
 */
#include "data/tables/map_tuning_tables.h"

#include "data/records/rows_map_tuning.h"
#include "data/tables/test_tables.h"

namespace {

struct MapTuningTablesTest : TablesTest {};

TEST_F(MapTuningTablesTest, BlocksHaveAValueForEachLevelAndLandmarksTheirStagesInOrder) {
  tables.put("block_level_ability", "abilityType | abilityValues | selectList",
             {"1 | 1.5;2;3 | 1", "2 | 4 | 0"});
  // Three values cover levels 1 to 3, so 0 and 4 lie just outside and must give 0.
  for (const auto [level, value] : {std::pair{0, 0.}, {1, 1.5}, {3, 3.}, {4, 0.}})
    EXPECT_EQ(store.GetBlockEnhanceAbilityValue(1, level), value) << level;
  EXPECT_EQ(store.GetCurrentBlockEnhanceAbilityInfos().size(), 1u);

  const std::string ten = "1;1;1;1;1;1;1;1;1;1";
  const auto landmark = [&](const char* id) { return id + (" | 3 | 0 | " + ten + " | " + ten); };
  // The higher id comes first, so the expected order cannot simply come from the file.
  const std::array rows{landmark("305"), landmark("301")};
  tables.put("Item_LandMark", "itemInfoID | type | abilityCondition | abilityIds | abilityPercents",
             {rows[0], rows[1]});
  const auto stages = store.GetBreakThroughInfo(3);
  ASSERT_EQ(stages.size(), 2u);
  EXPECT_EQ(stages[0]->itemInfoID, 301);
  EXPECT_TRUE(store.GetBreakThroughInfo(4).empty());
}

}  // namespace
