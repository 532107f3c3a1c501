// The popups of the penalty kick's ranking: the reward for the last one, and who has moved up among the best.
#pragma once

#include "app/content_records.h"

// With PopupType::PENALTY_RANKING_POPUP_REWARD_RESULT.
struct PenaltyRankingRewardArg {
  USER_MINIGAME_RANKING_EXISTS_REWARD userMinigameRankingExistsReward = {};
  USER_MINIGAME_RANKING_GET_REWARD userMinigameRankingGetReward = {};
};

struct MINIGAME_RANKING {
  static constexpr size_t INDEX_INTERVAL = 6;  // parts of the announcement's text

  MINIGAME_RANKING() = default;
  MINIGAME_RANKING(size_t startIndex, const std::vector<std::string_view>& dataArray);

  int64_t accountID = 0;
  int32_t mcc = 0, characterItemID = 0, pin = 0;
  std::string nickName, guildName;
  int64_t score = 0, rank = 0;
};

// Who has moved up among the best, and whom they have passed. Several are shown one after the other.
struct PenaltyRankChange {
  MINIGAME_RANKING minigameRanking_0, minigameRanking_1;
};
void announceRankChange(PenaltyRankChange change);
void announceRankChange(std::string_view megaphone);  // its whole text
