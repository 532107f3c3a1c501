// Mission betting: the season with its daily results, the account's stakes.
#pragma once

#include "data/records/codec.h"
#include "data/records/season_schedules.h"

// The results of one day: for each slot the account that won the lottery, the number of bets placed and the
// highest stake, which is the winner's (GetWinnerVey).
struct MISSION_BETTING_HISTORY {
  int32_t seasonID = 0;
  int32_t day = 0;
  std::array<int64_t, 8> lotteryAccountSeq{};
  std::array<int32_t, 8> betTotalCnt{};
  std::array<int64_t, 8> maxBetVey{};
  void fields(auto&& f) { FIELDS(seasonID, day, lotteryAccountSeq, betTotalCnt, maxBetVey); }
};

struct MISSION_BETTING_SCHEDULE : BASE_SCHEDULE {
  std::array<MISSION_BETTING_HISTORY, 8> history;
  void fields(auto&& f) {
    BASE_SCHEDULE::fields(f);
    FIELDS(history);
  }
};

// The account's stake in one slot: the bets placed, the stamina currency staked so far, the next reset and
// whether the reward was taken.
struct USER_MISSION_BETTING_INFO {
  int32_t seasonID = 0;
  int32_t slot = 0;
  int32_t count = 0;
  int64_t bettingAccumulateVey = 0;
  int64_t resetTime = 0;
  bool rewarded = false;
  void fields(auto&& f) { FIELDS(seasonID, slot, count, bettingAccumulateVey, resetTime, rewarded); }
};
