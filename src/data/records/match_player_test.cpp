/*
 * Checks that goods counts remember the value before the last one set, and that a decrease for
 * goods already listed replaces theirs.
 */
#include "data/records/match_player.h"

#include <gtest/gtest.h>

namespace {

TEST(MatchPlayers, RemindOfTheGoodsCountBeforeTheLast) {
  USER_GOODS_ACTIVE_COUNT_INFO counts;
  EXPECT_EQ(counts.GetPrveActiveCount(2), -1);
  counts.Set(2, 4);
  counts.Set(2, 6);
  counts.Set(8, 1);
  EXPECT_EQ(counts[2], 6);
  EXPECT_EQ(counts.GetPrveActiveCount(2), 4);
  EXPECT_EQ(counts.GetPrveActiveCount(8), 0);
}

TEST(MatchPlayers, PutAGoodsDecreaseWhereItBelongs) {
  USER_PLAY_INFO player;
  for (int goods : {3, 7}) player.AddGoodsActiveRateDecrease({goods, 1});
  player.AddGoodsActiveRateDecrease({7, 2});
  player.AddGoodsActiveRateDecrease({9, 3});
  const auto& entries = player._goodsActiveRateDecrease;
  // 7 came twice, so its second value took over index 1 and 9 follows at 2.
  EXPECT_EQ(entries[1].value, 2);
  EXPECT_EQ(entries[2].goodsId, 9);
  EXPECT_EQ(entries[3].goodsId, 0);
}

}  // namespace
