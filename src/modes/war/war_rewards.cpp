#include "modes/war/war_rewards.h"

namespace war {

REWARD_ITEM_INFO ToRewardItemInfo(const war_reward& row) {
  REWARD_ITEM_INFO reward;
  reward.reward_ItemType = row.item_type;
  reward.reward_iteminfoID = row.item_id;
  reward.reward_iteminfo_value = row.item_value;
  return reward;
}

namespace {

std::vector<REWARD_ITEM_INFO> itemsOf(const std::vector<war_reward>& rows) {
  std::vector<REWARD_ITEM_INFO> items;
  std::ranges::transform(rows, std::back_inserter(items), ToRewardItemInfo);
  return items;
}

}  // namespace

std::vector<RewardTier> rewardTiers(RewardKind kind) {
  const bool isRank = kind == RewardKind::rank;
  std::map<int32_t, RewardTier> tiers;
  const auto add = [&](const std::vector<war_reward>& rows) {
    for (const war_reward& row : rows) {
      RewardTier& tier = tiers[isRank ? row.value : -row.value];
      tier.value = row.value;
      (row.win_lose ? tier.forWinners : tier.forLosers).push_back(ToRewardItemInfo(row));
    }
  };
  add(isRank ? season().GetNationalWarRankWinRewardList() : season().GetNationalWarWinCountWinRewardList());
  add(isRank ? season().GetNationalWarRankLoseRewardList() : season().GetNationalWarWinCountLoseRewardList());

  std::vector<RewardTier> list;
  for (auto& [order, tier] : tiers) list.push_back(std::move(tier));
  if (list.empty()) return list;
  list.front().isTop = true;
  const war_user_record& own = season()._warMyRanking;
  const bool hasPlayed = own.lose >= 1 || own.win >= 1;
  int32_t mine = -1;
  if (isRank)
    mine = own.ranking;
  else if (hasPlayed)
    mine = std::min(own.win, list.front().value);
  for (RewardTier& tier : list) tier.isMine = tier.value == mine;
  return list;
}

std::vector<REWARD_ITEM_INFO> rewardsForWins(int32_t wins) {
  std::vector<war_reward> rows = season().GetWarRewardList();
  int32_t reached = 0;
  for (const war_reward& row : rows)
    if (row.value <= wins) reached = std::max(reached, row.value);
  std::erase_if(rows, [reached](const war_reward& row) { return row.value != reached; });
  return itemsOf(rows);
}

std::vector<REWARD_ITEM_INFO> rewardsForRank(int32_t rank) {
  return itemsOf(season().GetWarRankWinRewardList(rank));
}

}  // namespace war
