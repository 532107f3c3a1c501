#include "society/rankings/prize_row.h"

bool PrizeRow::show(std::span<const REWARD_ITEM_INFO> prizes) const {
  std::vector<REWARD_ITEM_INFO> shown(prizes.begin(), prizes.end());
  for (REWARD_ITEM_INFO& prize : shown)
    if (prize.reward_iteminfoID < 0) prize = {};  // the tables of ranks mark an empty place like this
  slots_.show(shown);
  grid_->reposition();
  return std::ranges::any_of(shown, [](const REWARD_ITEM_INFO& prize) { return prize.reward_ItemType > 0; });
}
