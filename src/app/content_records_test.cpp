#include "app/content_records.h"

#include <gtest/gtest.h>

#include "core/time_manager.h"

TEST(ContentRecords, AStoryRemembersTheHighestPhaseThatIsDone) {
  for (const auto& [main, sub] : {std::pair{1, 3}, {1, 2}, {2, 1}}) {
    auto& story = storymodeInfo()._lstUserStoryMode.emplace_back();
    story.mainPhase = main;
    story.subPhase = sub;
  }
  storymodeInfo().SetCompleteStoryModePhase();
  EXPECT_EQ(storymodeInfo().GetCompletedStoryModePhase(1), 3);
  EXPECT_EQ(storymodeInfo().GetCompletedStoryModePhase(5), 0);
}

TEST(ContentRecords, AFeverRunsOnceItHasBegun) {
  constexpr int64_t begin = 1'728'000'000;
  TimeManager::SetUTCStandard(begin);
  skillMixFever().dicSkillMixFeverConfig[7] = {7, begin, begin + 2};
  EXPECT_EQ(skillMixFever().OpenedPromoSeq(), -1);
  TimeManager::SetUTCStandard(begin + 1);
  EXPECT_EQ(skillMixFever().OpenedPromoSeq(), 7);
}

TEST(ContentRecords, MileageIsKnownAsItWasBefore) {
  skillMixMileage().SetUserSkillMixInfo({1, 10});
  EXPECT_EQ(skillMixMileage().PreUserSkillMixInfo(1), nullptr);
  skillMixMileage().SetUserSkillMixInfo({1, 20});
  skillMixMileage().SetUserSkillMixInfo({1, 30});
  EXPECT_EQ(skillMixMileage().PreUserSkillMixInfo(1)->mileage, 20);
}
