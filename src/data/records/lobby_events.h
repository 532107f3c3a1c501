// An account's state in the small events of the lobby.
#pragma once

#include <algorithm>
#include <span>

#include "data/records/codec.h"
#include "data/records/item_base.h"

// The board of the matching-card game.
struct USER_MATCHING_CARD_INFO {
  // A new board starts with 0 in its numbers, while Clear leaves -1 in the season, the counts and
  // the reset time, so the two states can be told apart.
  int32_t season = 0;
  int32_t id = 0;
  int64_t resetTime = 0;
  int32_t remainCount = 0;
  int32_t openCount = 0;
  int32_t runCount = 0;
  bool firstReward = false;
  std::array<int32_t, 16> cardIds{};
  std::array<int32_t, 16> state{};  // 0: not opened
  std::array<int32_t, 4> prob{};
  void fields(auto&& f) {
    // The codec packs the values in the order of this list, without gaps. A name that moves, or a
    // member that is left out, shifts or loses data for whoever reads the bytes.
    FIELDS(season, id, resetTime, remainCount, openCount, runCount, firstReward, cardIds, state, prob);
  }
  void Clear() {
    *this = {};
    // Comes after the reset, which would otherwise put these back to 0. The three arrays stay at
    // 0, so each card counts as not opened.
    season = id = remainCount = openCount = runCount = -1;
    resetTime = -1;
  }
};

struct USER_LUCKY_DRAW_INFO {
  int32_t _season = -1;
  int64_t _resetTime = -1;
  int32_t _remainCount = -1;
  int32_t _runCount = -1;
  bool _dailyReward = true;
  std::array<int32_t, 24> _ids{};
  std::array<int32_t, 3> _selected{};  // the badges that the player chose
  void fields(auto&& f) {
    FIELDS(_season, _resetTime, _remainCount, _runCount, _dailyReward, _ids, _selected);
  }
  void Clear() {
    *this = {};
    // The default is true, so the reset alone would leave the flag set. Only here do a new and a
    // cleared record differ.
    _dailyReward = false;
  }
  // Places of _selected that were not filled hold 0, so an id of 0 is found while one of the three
  // is free. Ask with a real badge id.
  bool IsSelected(int32_t badgeId) const {
    return std::find(_selected.begin(), _selected.end(), badgeId) != _selected.end();
  }
};

// Declared without its members, which is enough to name it in the span below. Code that builds or
// reads the prizes needs the full type from rows_gacha.h.
struct GPGACHA_INFO;

struct USER_GPGACHA_INFO {
  int32_t _season = -1;
  int64_t _resetTime = -1;
  int32_t _runCount = -1;
  // Each count is held against the prize at the same index: 5 in _cnt[1] is enough for a second
  // prize whose _collectCount is 5.
  std::array<int32_t, 3> _cnt{};
  std::array<int32_t, 3> _rewarded{};
  void fields(auto&& f) { FIELDS(_season, _resetTime, _runCount, _cnt, _rewarded); }
  void Clear() { *this = {}; }
  // Whether enough was collected for the prize at `index`, or for any with -1.
  bool CanReward(int32_t index, std::span<const GPGACHA_INFO> prizes) const;
};

// The up-down dice game.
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
  std::array<int32_t, 3> _diceValue{};  // of the last throw
  bool _isReward = false;
  void fields(auto&& f) {
    FIELDS(_season, _remainCount, _playCount, _winCount, _resetTime, _targetValue, _rangeMin, _rangeMax,
           _beforeValue, _diceValue, _isReward);
  }
  // Goes back to season 0, not to -1 as the matching-card board does.
  void Clear() { *this = {}; }
};

struct USER_LP_BURNING_INFO {
  int32_t _season = -1;
  int32_t _remainCount = 0;
  int64_t _activeEndTime = 0;
  void fields(auto&& f) { FIELDS(_season, _remainCount, _activeEndTime); }
  void Clear() { *this = {}; }
};

struct USER_STEPPING_STONE_INFO {
  int32_t _season = 0;
  int64_t _resetTime = -1;
  int32_t _remainCount = -1;
  int32_t _rewardId = -1;
  int32_t _curStep = -1;
  int32_t _lastStep = -1;
  std::array<int32_t, 14> _steps{};
  void fields(auto&& f) { FIELDS(_season, _resetTime, _remainCount, _rewardId, _curStep, _lastStep, _steps); }
  void Clear() {
    *this = {};
    // The default season is 0, so the -1 has to be set after the reset. The other numbers get
    // their -1 from their defaults.
    _season = -1;
  }
};

// Rock-paper-scissors.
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

// The values run from 0 to 3 and index USER_ODD_RANK_INFO::score, so their order is part of the
// data. The plain enum inside a struct keeps the names apart and still converts to an index.
struct ODD_RANK_POINT_TYPE {
  enum Type : int32_t { GRADE_WIN, GRADE_LOSE, USE_CASH, USE_TOPAZ };
};

// The odd-or-even ranking.
struct USER_ODD_RANK_INFO {
  int32_t group = 0;               // below 0: not placed
  std::array<int32_t, 4> score{};  // by ODD_RANK_POINT_TYPE
  // Sent as a value of its own; nothing here adds up the four scores.
  int32_t scoreTotal = -1;
  int32_t rewarded = -1;  // above 0: the reward was taken
  int64_t timeOrder = 0;  // orders equal totals
  void fields(auto&& f) { FIELDS(group, score, scoreTotal, rewarded, timeOrder); }
};

struct GP_GACHA_REWARD_INFO {
  int32_t _type = 0;
  REWARD_ITEM_INFO _rewardInfo;
  void fields(auto&& f) { FIELDS(_type, _rewardInfo); }
};
