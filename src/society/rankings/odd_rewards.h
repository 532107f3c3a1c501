// The odd ranking pays every odd rank by the range it lies in, and all even ones the same.
#pragma once

#include "core/time_window.h"
#include "data/records/rows_minigame.h"

namespace oddRanking {

// The row of a rank; the even one also for an odd rank that no range covers.
const ODD_RANK_REWARD& rewardOf(int32_t rank);
std::string iconOf(const ODD_RANK_REWARD& reward);

TimeWindow pointWindow();   // points count
TimeWindow rewardWindow();  // the season is paid
std::string timeLeft(int64_t seconds);

}  // namespace oddRanking
