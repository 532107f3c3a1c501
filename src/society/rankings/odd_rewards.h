// What the odd ranking pays, and when. Odd ranks are paid by the range that they lie in, all even ones alike.
#pragma once

#include "core/time_window.h"
#include "data/records/rows_minigame.h"

namespace oddRanking {

// An odd rank that no range covers is paid like an even one.
const ODD_RANK_REWARD& rewardOf(int32_t rank);
std::string iconOf(const ODD_RANK_REWARD& reward);

TimeWindow pointWindow();   // while points count
TimeWindow rewardWindow();  // while the season's rewards can be had

}  // namespace oddRanking
