#include "rules/ladder_grades.h"

#include <gtest/gtest.h>

#include "data/records/rows_rank.h"

namespace {

TEST(LadderGrades, AStepHoldsItsPoints) {
  const auto step = [](int64_t points) { return ladder::GetLadderPointRewardInfo(1, points); };
  ASSERT_TRUE(step(0));
  EXPECT_EQ(step(-5)->LP, 0);
  EXPECT_EQ(step(249)->LP, 0);
  EXPECT_EQ(step(250)->LP, 250);
  EXPECT_EQ(ladder::NextLadderPointRewardInfo(1, 250)->LP, 500);
  EXPECT_EQ(ladder::NextLadderPointRewardInfo(1, 1'000'000), step(1'000'000));
}

}  // namespace
