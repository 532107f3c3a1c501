#include "data/tables/rank_tables.h"

#include "data/records/rows_rank.h"
#include "data/tables/test_tables.h"
#include "testing/log_watch.h"

namespace {

struct RankTablesTest : TablesTest {};

TEST_F(RankTablesTest, RewardsByRankOrScore) {
  expectError("resultValue == null");
  const auto add = [&](int32_t id, int32_t rank_min, int32_t rank_max, int64_t score_min, int64_t score_max) {
    RANK_REWARD_INFO& row = store._rankRewardInfoMap.emplace_back();
    row.rank_id = id;
    std::tie(row.rank_min, row.rank_max) = std::pair(rank_min, rank_max);
    std::tie(row.score_min, row.score_max) = std::pair(score_min, score_max);
  };
  add(1, 1, 3, 0, -1);
  add(2, -1, -1, 0, 99);
  add(3, -1, -1, 100, -1);
  const auto id = [&](int64_t score, int64_t rank) {
    const auto* row = store.GetContainsRankRewardInfo(score, rank);
    return row ? row->rank_id : 0;
  };
  EXPECT_EQ(id(500, 3), 1);
  EXPECT_EQ(id(500, 4), 3);
  EXPECT_EQ(id(-1, 0), 2);
  EXPECT_EQ(id(99, 0), 2);
  EXPECT_EQ(id(100, 0), 3);
  store._rankRewardInfoMap.clear();
  EXPECT_EQ(id(500, 3), 0);
}

}  // namespace
