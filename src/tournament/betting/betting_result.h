// How a bet has gone.
#pragma once

#include <cstdint>

namespace util {
// Rates are in tenths. A bet that was called off gives back its points another way.
void ShowTournamentBettingReward(int32_t rewardState, int64_t originValue, int64_t betRate, int64_t betValue,
                                 int64_t getValue, int64_t unUsedValue, int32_t rewardType);
}  // namespace util
