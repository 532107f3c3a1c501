// The jackpot: the account's state, a draw.
#pragma once

#include "data/records/codec.h"

struct USER_JACKPOT_INFO {
  int32_t _season = 0;  // below 1: no jackpot is running
  int32_t _buyCount = 0;
  int32_t _jackpotPoint = 0;
  int32_t _showPopup = 0;  // 1: a winner is to be shown
  int64_t _resetTime = 0;
  void fields(auto&& f) { FIELDS(_season, _buyCount, _jackpotPoint, _showPopup, _resetTime); }
  void Clear() {
    *this = {};
    _season = -1;
  }
};

// One draw.
struct JACKPOT_INFO {
  int32_t _rank = 0;
  int32_t _luckyNumber = 0;
  std::array<int32_t, 4> _drawNumber{};
  int64_t _rewardVey = 0;
  void fields(auto&& f) { FIELDS(_rank, _luckyNumber, _drawNumber, _rewardVey); }
};
