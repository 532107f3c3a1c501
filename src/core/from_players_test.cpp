#include "core/from_players.h"

#include <gtest/gtest.h>

#include "engine/world.h"

namespace {

TEST(FromPlayers, OneWhoSendsTooMuchWaitsForTheNextMinuteAndNobodyElseDoes) {
  engine::World world;
  const auto taken = [](int64_t account, std::string_view kind) {
    int count = 0;
    for (int i = 0; i < 100; ++i) count += fromPlayer(account, kind, 3);
    return count;
  };
  EXPECT_EQ(taken(7, "lines"), 3);
  EXPECT_EQ(taken(7, "cheers"), 3);
  EXPECT_EQ(taken(8, "lines"), 3);
  world.frame(59);
  EXPECT_EQ(taken(7, "lines"), 0);
  world.frame(2);
  EXPECT_EQ(taken(7, "lines"), 3);
}

}  // namespace
