// An account's state in the small events of the lobby.
#pragma once

#include "data/records/codec.h"
#include "data/records/item_base.h"

// The matching-card board: sixteen card ids with the state of each, four probabilities, the plays left, the
// cards opened, the runs made, and whether the first reward was taken; resetTime is when the board resets.
struct USER_MATCHING_CARD_INFO {
  int32_t season = 0;
  int32_t id = 0;
  int64_t resetTime = 0;
  int32_t remainCount = 0;
  int32_t openCount = 0;
  int32_t runCount = 0;
  bool firstReward = false;
  std::array<int32_t, 16> cardIds{};
  std::array<int32_t, 16> state{};
  std::array<int32_t, 4> prob{};
  void fields(auto&& f) {
    FIELDS(season, id, resetTime, remainCount, openCount, runCount, firstReward, cardIds, state, prob);
  }
};

// Twenty-four prize ids and the ids of the three badges the player selected.
struct USER_LUCKY_DRAW_INFO {
  int32_t _season = -1;
  int64_t _resetTime = -1;
  int32_t _remainCount = -1;
  int32_t _runCount = -1;
  bool _dailyReward = true;
  std::array<int32_t, 24> _ids{};
  std::array<int32_t, 3> _selected{};
  void fields(auto&& f) {
    FIELDS(_season, _resetTime, _remainCount, _runCount, _dailyReward, _ids, _selected);
  }
};

// Three collection counters and whether each reward was taken.
struct USER_GPGACHA_INFO {
  int32_t _season = -1;
  int64_t _resetTime = -1;
  int32_t _runCount = -1;
  std::array<int32_t, 3> _cnt{};
  std::array<int32_t, 3> _rewarded{};
  void fields(auto&& f) { FIELDS(_season, _resetTime, _runCount, _cnt, _rewarded); }
};

// The up-down game: plays left, played and won, the reset time, the target, the range, the previous value,
// the three dice of the last throw and whether a reward is due.
struct USER_UP_DOWN_INFO {
  int32_t _season = 0;
  int32_t _remainCount = 0;
  int32_t _playCount = 0;
  int32_t _winCount = 0;
  int64_t _resetTime = 0;
  int32_t _targetValue = 0;
  int32_t _rangeMin = 0;
  int32_t _rangeMax = 0;
  int32_t _beforeValue = 0;
  std::array<int32_t, 3> _diceValue{};
  bool _isReward = false;
  void fields(auto&& f) {
    FIELDS(_season, _remainCount, _playCount, _winCount, _resetTime, _targetValue, _rangeMin, _rangeMax,
           _beforeValue, _diceValue, _isReward);
  }
};

// The remaining LP-burning count and the end of the active burning period.
struct USER_LP_BURNING_INFO {
  int32_t _season = -1;
  int32_t _remainCount = 0;
  int64_t _activeEndTime = 0;
  void fields(auto&& f) { FIELDS(_season, _remainCount, _activeEndTime); }
};

// Fourteen stone values, the reward, the current and the last step.
struct USER_STEPPING_STONE_INFO {
  int32_t _season = 0;
  int64_t _resetTime = -1;
  int32_t _remainCount = -1;
  int32_t _rewardId = -1;
  int32_t _curStep = -1;
  int32_t _lastStep = -1;
  std::array<int32_t, 14> _steps{};
  void fields(auto&& f) { FIELDS(_season, _resetTime, _remainCount, _rewardId, _curStep, _lastStep, _steps); }
};

// Rock-paper-scissors: plays run, the current win streak and the reward reached by it, the seconds
// accumulated with the time of the last accumulation, and the next reset.
struct USER_RPS_INFO {
  int32_t season_id = 0;
  int32_t runCount = 0;
  int32_t winStreak = 0;
  int32_t winStreakRewardId = 0;
  int64_t accumulateSecond = 0;
  int64_t lastAccumulateTime = 0;
  int64_t nextResetTime = 0;
  void fields(auto&& f) {
    FIELDS(season_id, runCount, winStreak, winStreakRewardId, accumulateSecond, lastAccumulateTime,
           nextResetTime);
  }
};

// The odd-or-even ranking entry: the ranking group (below 0: not placed), four partial scores, their total,
// whether the season reward was taken (above 0: taken) and the time used to order equal totals.
struct USER_ODD_RANK_INFO {
  int32_t group = 0;
  std::array<int32_t, 4> score{};
  int32_t scoreTotal = -1;
  int32_t rewarded = -1;
  int64_t timeOrder = 0;
  void fields(auto&& f) { FIELDS(group, score, scoreTotal, rewarded, timeOrder); }
};

// It offers Decoding(byte[], int) (the type, then the reward entry's buffer form; returns startOffset + 84)
// and Decoding(reader) (the same from a table file); nothing in the client builds one.
struct GP_GACHA_REWARD_INFO {
  int32_t _type = 0;
  REWARD_ITEM_INFO _rewardInfo;
  void fields(auto&& f) { FIELDS(_type, _rewardInfo); }
};
