/*
 * Checks the two threshold lookups below, at and far past their limits, with rows put into test
 * tables.
 */
#include "data/tables/vip_tables.h"

#include "data/records/rows_mall.h"
#include "data/tables/test_tables.h"

namespace {

struct VipTablesTest : TablesTest {};

TEST_F(VipTablesTest, GradesAndStakesAreTheHighestThatWereReached) {
  tables.put("vip_info", "grade | limitVipExp", {"1 | 0", "2 | 100", "3 | 500"});
  // Pairs of exp and expected grade: 99 is one short of the second limit and 100 just meets it.
  const std::pair<int64_t, int> grades[] = {{0, 1}, {99, 1}, {100, 2}, {10'000, 3}};
  for (const auto& [exp, grade] : grades) EXPECT_EQ(store.ExpToVipInfo(exp)->grade, grade) << exp;
  EXPECT_EQ(store.ExpToVipInfo(-1), nullptr);

  tables.put("matching_roomvey", "fromVey | gainVeyMax", {"500 | 1", "1000 | 2", "10000 | 3"});
  // 100 lies below the first fromVey and still gets the first stake.
  const std::pair<int64_t, int64_t> stakes[] = {{100, 1}, {999, 1}, {1000, 2}, {50'000, 3}};
  for (const auto& [own, most] : stakes) EXPECT_EQ(store.GetMatchingRoomVey(own), most) << own;
}

}  // namespace
