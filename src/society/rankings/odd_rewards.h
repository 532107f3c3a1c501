// What the odd ranking pays. Odd ranks are paid by the range that they lie in, all even ones alike.
#pragma once

#include "data/records/rows_rank.h"

namespace oddRanking {

// An odd rank that no range covers is paid like an even one.
const ODD_RANK_REWARD& rewardOf(int32_t rank);
std::string iconOf(const ODD_RANK_REWARD& reward);

}  // namespace oddRanking
