// Money of a match that belongs to no player. Reached by `main.state<MatchPots>()`.
#pragma once

#include "engine/reactive.h"

class BoardBlock;

struct MatchPots {
  int64_t ChargedTax = 0;  // lies on the reward block until somebody comes for it
  engine::Property<int64_t> TotalBettingMoney{0};

  void AddBettingMoney(int64_t bettingMoney);  // nothing is ever taken away
};

bool isRewardBlock(const BoardBlock& block);  // pays out what was charged; raids have one of their own
