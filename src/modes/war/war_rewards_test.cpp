#include "modes/war/war_rewards.h"

namespace {

TEST(WarRewards, FollowTheHighestTierThatTheWinsHaveReached) {
  InterleagueManager& war = InterleagueManager::instance();
  war._warMode = war_mode::SINGLE;
  for (const int32_t wins : {1, 3, 5, 10})
    war._warRewardsInfo.push_back({.reward_type = war_reward_type::win_count_reward,
                                   .win_lose = true,  // until the scores are known, the own side is ahead
                                   .value = wins,
                                   .item_id = wins,
                                   .title = "For all who have won so many of their battles"});
  for (const auto& [wins, tier] : {std::pair{0, 0}, {3, 3}, {7, 5}, {12, 10}}) {
    const auto earned = war::rewardsForWins(wins);
    EXPECT_EQ(earned.empty() ? 0 : earned[0].reward_iteminfoID, tier) << wins;
  }
  for (const auto& [wins, marked] : {std::pair{12, 10}, {5, 5}, {4, 0}, {0, 0}}) {
    war._warMyRanking.win = wins;
    war._warMyRanking.lose = 0;
    int32_t mine = 0;
    for (const war::RewardTier& tier : war::rewardTiers(war::RewardKind::wins))
      if (tier.isMine) mine = tier.value;
    EXPECT_EQ(mine, marked) << wins;
  }
}

}  // namespace
