// Guild raids: what has been taken from the boss counts in points.
#pragma once

#include "data/records/define.h"

namespace util {

inline constexpr int64_t scorePerRaidPoint = Define::ONE_HUNDRED_MILLION;
int64_t GuildRaidCalcScore(int64_t score);  // a part of a point is one, too

}  // namespace util
