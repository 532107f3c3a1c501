/*
 * Checks that reward rows put in mixed order are found by rank and stage as if sorted, and what is
 * returned for an empty table or a value no row covers.
 */
#include "data/tables/world_run_tables.h"

#include "data/records/rows_world_run.h"
#include "data/tables/test_tables.h"

namespace {

struct WorldRunTablesTest : TablesTest {};

TEST_F(WorldRunTablesTest, RewardsByRankAndStage) {
  // No rows have been put yet, so this is the answer for an empty table.
  EXPECT_EQ(store.GetRankRewardRunLast(), -1);
  tables.put("worldrun_rank_reward", "rankMax", {"10", "1", "3"});
  tables.put("worldrun_stage_reward", "stageMax", {"1", "10", "5"});
  DataManager::get().LoadData();
  EXPECT_EQ(store.GetRankRewardRunLast(), 10);
  EXPECT_EQ(store.FindRankRewardRunInfo(2)->rankMax, 3);
  EXPECT_EQ(store.FindRankRewardRunInfo(11), nullptr);
  EXPECT_EQ(store.FindStageRewardRunInfo(7)->stageMax, 5);
  EXPECT_EQ(store.FindStageRewardRunInfo(0), nullptr);
}

}  // namespace
