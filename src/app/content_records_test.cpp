#include "app/content_records.h"

#include <gtest/gtest.h>

#include "core/time_manager.h"
#include "net/messages/mini_games.h"
#include "testing/playing.h"

TEST(ContentRecords, AStoryRemembersTheHighestPhaseThatIsDone) {
  for (const auto& [main, sub] : {std::pair{1, 2}, {1, 3}, {1, 1}, {2, 1}}) {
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

struct MiniGameRanking : Playing {};

TEST_F(MiniGameRanking, RewardsTheBestThreeOnce) {
  const auto& held = miniGames().userMiniGameRankingExistsReward;
  for (const auto& [rank, hasReward] : {std::pair{0, false}, {1, true}, {4, false}, {3, true}}) {
    P_GC_MINIGAME_RANKING_EXISTS_REWARD told;
    told.rank = rank;
    player().send(told);
    pass(0.1);
    EXPECT_EQ(held.HaveReward(), hasReward) << rank;
  }
  player().send(P_GC_MINIGAME_RANKING_GET_REWARD());
  pass(0.1);
  EXPECT_FALSE(held.HaveReward());
}
