/*
 * Tells whether a prize's count is reached, at one index or, for -1, at any that both lists have.
 */
#include "data/records/lobby_events.h"

#include "data/records/rows_gacha.h"

bool USER_GPGACHA_INFO::CanReward(int32_t index, std::span<const GPGACHA_INFO> prizes) const {
  const int32_t count = static_cast<int32_t>(std::min(_cnt.size(), prizes.size()));
  for (int32_t i = 0; i < count; ++i)
    if ((index == -1 || index == i) && _cnt[i] >= prizes[i]._collectCount) return true;
  return false;
}
