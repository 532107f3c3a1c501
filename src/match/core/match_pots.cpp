#include "match/core/match_pots.h"

#include <algorithm>
#include <limits>

#include "match/core/board_block.h"

void MatchPots::AddBettingMoney(int64_t bettingMoney) {
  const int64_t room = std::numeric_limits<int64_t>::max() - TotalBettingMoney.get();
  if (bettingMoney >= 1) TotalBettingMoney = TotalBettingMoney.get() + std::min(bettingMoney, room);
}

bool isRewardBlock(const BoardBlock& block) {
  return block.BlockType() == BoardBlock::BT_REWARD || block.BlockType() == BoardBlock::BT_REWARD_VEY;
}
