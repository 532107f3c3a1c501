// Guild raids count the money that was taken from the boss in points.
#pragma once

#include "data/records/define.h"

namespace util {

inline constexpr int64_t scorePerRaidPoint = Define::ONE_HUNDRED_MILLION;
int64_t GuildRaidCalcScore(int64_t score);  // rounded up

}  // namespace util
