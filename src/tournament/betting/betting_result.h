// How a bet has gone.
#pragma once

#include <cstdint>

namespace util {
// `betRate` is in tenths. `unUsedValue` is not shown for a bet that was called off.
void ShowTournamentBettingReward(int32_t rewardState, int64_t originValue, int64_t betRate, int64_t betValue,
                                 int64_t getValue, int64_t unUsedValue, int32_t rewardType);
}  // namespace util
