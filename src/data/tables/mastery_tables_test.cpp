/*
 * Checks that masteries open by date and that an evolved character finds the mastery of its first
 * form, with the clock set to a fixed time.
 */
#include "data/tables/mastery_tables.h"

#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_mastery.h"
#include "data/tables/test_tables.h"

namespace {

struct MasteryTablesTest : TablesTest {};

TEST_F(MasteryTablesTest, MasteriesStayOpenFromTheirDateOn) {
  tables.put("Mastery_Items", "_masteryType | _masteryId | _openDate | _itemType",
             {"0 | 1 | -1 | 70", "2 | 2 | 2024-02-01 | 5", "2 | 3 | 2024-02-02 | 5"});
  tables.put("Item_Character", "itemInfoID | backwardID", {"6 | 5"});
  // The clock stands exactly at the opening of mastery 2, which tests the inclusive edge; mastery
  // 3 opens a day later and must be missing.
  TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2024-02-01"));
  EXPECT_EQ(store.GetOpenMasteryTable(Define::MASTERY_TYPE::ALL).size(), 2u);
  EXPECT_EQ(store.GetOpenMasteryTable(Define::MASTERY_TYPE::CHARACTER).size(), 1u);
  EXPECT_EQ(store.GetMasteryInfoByType(Define::MASTERY_TYPE::CHARACTER, 6)->_masteryId, 2);
  EXPECT_EQ(store.GetMasteryInfoByType(Define::MASTERY_TYPE::GOODS, 5), nullptr);
}

}  // namespace
