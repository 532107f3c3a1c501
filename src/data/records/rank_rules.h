// What rows about rankings say.
#pragma once

#include <algorithm>

#include "data/records/rows_rank.h"

// Whether a row for the places from one rank to another stands for that one. The tables name them in three
// ways.
bool holdsRank(const auto& row, int64_t rank) {
  if constexpr (requires { row.rank_min; })
    return row.rank_min <= rank && rank <= row.rank_max;
  else if constexpr (requires { row.rankMin; })
    return row.rankMin <= rank && rank <= row.rankMax;
  else
    return row.minRank <= rank && rank <= row.maxRank;
}

// What it costs to keep the league points that a match has lost.
inline int64_t shieldPrice(const RANK_INFO_LADDER& row, int64_t lostPoints) {
  const int64_t steps = row.shieldRate == 0 ? 0 : lostPoints / row.shieldRate;
  return std::max(std::min(row.shield_ItemValue * steps, row.shield_ItemValue_Max), row.shield_ItemValue_Min);
}
