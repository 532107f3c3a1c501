#include "data/tables/duelist_tables.h"

#include "data/records/rows_duelist.h"
#include "data/tables/test_tables.h"

namespace {

struct DuelistTablesTest : TablesTest {};

TEST_F(DuelistTablesTest, TheFirstGroupThatHasStartedGivesTheGuidesMissions) {
  tables.put("duelist_guide", "key.userType | key.group | startDate | key.category | missionId",
             {"1 | 5 | 2024-03-01 | 41 | 10", "1 | 4 | 2024-01-01 | 41 | 11", "1 | 5 | 2024-03-01 | 42 | 12",
              "2 | 5 | 2024-03-01 | 41 | 13"});
  EXPECT_EQ(store.GetDuelistGuideMissions(1, 5).size(), 2u);
  EXPECT_EQ(store.GetDuelistGuideMissions({1, 5, 42})[0].missionId, 12);
  EXPECT_EQ(store.GetDuelistGuideGroupId("2024-03-01"), 5);
  EXPECT_EQ(store.GetDuelistGuideGroupId("2024-02-01"), 4);
  EXPECT_EQ(store.GetDuelistGuideGroupId("2023-01-01"), -1);
}

TEST_F(DuelistTablesTest, ATicketsNumberMayStandUnderSeveralTypes) {
  tables.put("duelist_free_ticket", "type | rewardItem.reward_iteminfoID | grade",
             {"1 | 9 | 3", "2 | 9 | 4", "2 | 8 | 5"});
  EXPECT_EQ(store.GetDuelistFreeTicket(9)->grade, 3);
  EXPECT_EQ(store.GetDuelistFreeTicket(2, 9)->grade, 4);
  EXPECT_EQ(store.GetDuelistFreeTicket(1, 8), nullptr);
}

}  // namespace
