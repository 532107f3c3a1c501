// What the war's season pays, by rank and by wins, and what of it the player has earned.
#pragma once

#include "data/records/item_base.h"
#include "modes/war/war_texts.h"

namespace war {

REWARD_ITEM_INFO ToRewardItemInfo(const war_reward& row);  // without texts

struct RewardTier {
  int32_t value = 0;  // the rank, or the wins that it takes
  std::vector<REWARD_ITEM_INFO> forWinners, forLosers;
  bool isMine = false;  // the player's rank, or exactly their wins; the highest tier also for more wins
  bool isTop = false;
};
enum class RewardKind { rank, wins };

// Ranks from the first on; wins from the most down.
std::vector<RewardTier> rewardTiers(RewardKind kind);
// The rewards of the highest tier that so many wins have reached.
std::vector<REWARD_ITEM_INFO> rewardsForWins(int32_t wins);
std::vector<REWARD_ITEM_INFO> rewardsForRank(int32_t rank);

}  // namespace war
