/*
 * Checks the rules that go beyond a plain lookup by key: which level counts as the highest, when a
 * transformation closes, and which material row survives the reading.
 */
#include "data/tables/skillcard_upgrade_tables.h"

#include "core/time_manager.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/tables/test_tables.h"

namespace {

struct SkillCardUpgradeTablesTest : TablesTest {};

TEST_F(SkillCardUpgradeTablesTest, TheLastLevelOfTranscendenceIsNotCounted) {
  tables.put("skcd_trsd_req_exp", "level | exp | isMaxLevel", {"1 | 10 | 0", "2 | 20 | 0", "3 | 30 | 1"});
  EXPECT_EQ(store.SKILLCARDT_TRANSCEND_MAX_LEVEL(), 2);
}

TEST_F(SkillCardUpgradeTablesTest, TransformationsAreOpenUntilTheirLimit) {
  tables.put("tsf_skill_schedule", "_id | _limitTime", {"1 | 2024-02-01", "2 | -1", "3 | 2024-02-02"});
  // The clock stands exactly on the limit of schedule 1, which is thereby closed. Schedule 2 has
  // no date and is not listed either, so 3 remains.
  TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2024-02-01"));
  const auto current = store.GetCurrentTransformScheduleList();
  ASSERT_EQ(current.size(), 1u);
  EXPECT_EQ(current[0]->_id, 3);
}

TEST_F(SkillCardUpgradeTablesTest, TheLastMaterialOfTransformationsCounts) {
  tables.put("tsf_skill_material", "_iconResPath", {"old", "new"});
  // The last row has moved to index 0.
  EXPECT_EQ(store._transformSkillMaterialInfo.at(0)->_iconResPath, "new");
}

}  // namespace
