// The best players of the ladder's last round wear honours in their matches.
#pragma once

#include "data/records/define.h"
#include "data/records/match_history.h"
#include "data/tables/table.h"
#include "items/player_display.h"

inline bool isHonoured(const USER_GAME_RECORD& record) {
  return record.rewardLadderType == Define::LADDER_TYPE_NORMAL &&
         util::IsLadderRankerPart(record.rewardLadderRound, record.rewardLadderSeason);
}

// The row of such a table for the player's rank; none for who has earned nothing.
auto honourOf(const auto& ranks, const USER_GAME_RECORD& record) {
  const bool isDue = isHonoured(record);
  const int32_t rank = record.rewardLadderRank;
  return data::firstWhere(
      ranks, [&](const auto& row) { return isDue && row.minRank <= rank && rank <= row.maxRank; });
}
