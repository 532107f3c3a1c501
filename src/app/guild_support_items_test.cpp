/*
 * Gives one object three counts in a row, so the third call meets the -1 that the second left.
 */
#include "app/guild_support_items.h"

#include <gtest/gtest.h>

TEST(LentGoods, RememberTheirLastCountAndStayUnlimited) {
  GuildRaidSupportGoods lent;
  for (const auto [set, now, before] : {std::array{3, 3, 0}, {-1, -1, 3}, {5, -1, 3}}) {
    lent.SetCurGoodsActiveCount(set);
    EXPECT_EQ(std::pair(lent.CurGoodsActiveCount(), lent.PrevGoodsActiveCount()), std::pair(now, before));
  }
}
