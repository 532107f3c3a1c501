// Guild raids: what has been taken from the boss counts in points.
#pragma once

#include <cstdint>

namespace util {

int64_t GuildRaidCalcScore(int64_t score);  // a part of a point is one, too

}  // namespace util
