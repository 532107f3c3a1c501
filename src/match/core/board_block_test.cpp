#include "match/core/board_block.h"

#include "match/core/test_model.h"

namespace {

using BoardBlockTest = MatchModel;

TEST_F(BoardBlockTest, BlocksGrowToTheirHighestGradeAndAreFreeWithoutALivingOwner) {
  int built = 0;
  const auto listening = block(1).msgUpgradeBuilding.listen([&](const BoardBlock&, int64_t) { ++built; });
  block(1).SetOwnerAndGrade(1, 1, false, -1);
  EXPECT_EQ(block(1).MaxGrade(), 3);
  block(1).SetGrade(5, true);
  block(1).SetGrade(5, true);
  EXPECT_EQ(block(1).Grade(), 3);
  EXPECT_EQ(built, 1);
  EXPECT_EQ(main.GetBlockCurrentToll(&block(1)), 4000);
  EXPECT_EQ(block(1).GetToll(9), 4000);
  EXPECT_TRUE(block(1).IsEnemyBlock(2));
  EXPECT_FALSE(block(1).IsEnemyBlock(1));

  player(1).Bankruptcy = true;
  EXPECT_TRUE(block(1).IsEmpty());
  EXPECT_FALSE(block(1).IsEnemyBlock(2));
  EXPECT_EQ(main.GetOwnedBlockCount(1, ingame_main::OWNED::CITIES, false), 0);
}

}  // namespace
