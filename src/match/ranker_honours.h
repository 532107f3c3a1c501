// The best players of the ladder's last round wear honours in their matches.
#pragma once

#include "data/records/match_history.h"
#include "data/records/rank_rules.h"
#include "data/tables/table.h"
#include "items/player_display.h"

inline bool isHonoured(const USER_GAME_RECORD& record) {
  return util::bringsHonours(record.rewardLadderType, record.rewardLadderRound, record.rewardLadderSeason);
}

// What the player's rank has earned in a table of honours, such as `_rankerIngameCharEffect`. Null: nothing.
auto honourOf(const auto& ranks, const USER_GAME_RECORD& record) {
  const bool isDue = isHonoured(record);
  return data::firstWhere(ranks,
                          [&](const auto& row) { return isDue && holdsRank(row, record.rewardLadderRank); });
}
