#include "society/rankings/odd_rewards.h"

#include "data/tables/data_manager.h"
#include "text/icon_texts.h"

namespace oddRanking {

const ODD_RANK_REWARD& rewardOf(int32_t rank) {
  if (rank % 2 == 1)
    for (const ODD_RANK_REWARD& row : tables()._listOddRankingReward)
      if (row.min <= rank && rank <= row.max) return row;
  return *tables()._evenRankingReward;
}

std::string iconOf(const ODD_RANK_REWARD& reward) {
  return reward.rewardIcon.view().empty()
             ? ""
             : IconTexts::GetFullTextureName(UITEXTURE_PATH_TYPE::MONEY, reward.rewardIcon.view());
}

}  // namespace oddRanking
