#include "rules/fixed_groups.h"

#include <gtest/gtest.h>

TEST(FixedGroups, PairsCountInBothOrdersAndRangesEndBeforeTheirBound) {
  EXPECT_TRUE(util::IsSkillCardPairGroup(252, 250) && util::IsSkillCardPairGroup(250, 252));
  EXPECT_TRUE(util::IsSkillCardPairGroup(7, 7));
  EXPECT_FALSE(util::IsSkillCardPairGroup(250, 251));
  for (const auto& [group, type] : {std::pair{-1, 0}, {0, 1}, {98, 1}, {99, 0}, {100, 2}, {199, 0}})
    EXPECT_EQ(util::GetDuelistGuideType(group), type) << group;
}
