// The jackpot: the account's state, a draw.
#pragma once

#include "data/records/codec.h"

// The season (0 or below: no jackpot running), draws bought, gauge points, whether the winner popup is due
// (1: due) and the next reset.
struct USER_JACKPOT_INFO {
  int32_t _season = 0;
  int32_t _buyCount = 0;
  int32_t _jackpotPoint = 0;
  int32_t _showPopup = 0;
  int64_t _resetTime = 0;
  void fields(auto&& f) { FIELDS(_season, _buyCount, _jackpotPoint, _showPopup, _resetTime); }
};

// One draw: its rank, the lucky number, the four numbers drawn and the stamina currency won.
struct JACKPOT_INFO {
  int32_t _rank = 0;
  int32_t _luckyNumber = 0;
  std::array<int32_t, 4> _drawNumber{};
  int64_t _rewardVey = 0;
  void fields(auto&& f) { FIELDS(_rank, _luckyNumber, _drawNumber, _rewardVey); }
};
