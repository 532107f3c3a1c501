// Mission betting: the season with its daily results, the account's stakes.
#pragma once

#include "core/time_manager.h"
#include "data/records/codec.h"
#include "data/records/define.h"
#include "data/records/season_schedules.h"

// The results of one day, by slot.
struct MISSION_BETTING_HISTORY {
  static constexpr int32_t slots = 8;
  int32_t seasonID = 0;
  int32_t day = 0;
  std::array<int64_t, slots> lotteryAccountSeq{};  // the winners
  std::array<int32_t, slots> betTotalCnt{};
  std::array<int64_t, slots> maxBetVey{};  // the winners' stakes
  void fields(auto&& f) { FIELDS(seasonID, day, lotteryAccountSeq, betTotalCnt, maxBetVey); }
  // 0 for a slot that does not exist.
  int64_t GetWinnerSeq(int slot) const { return at(lotteryAccountSeq, slot); }
  int32_t GetBettingTotalCount(int slot) const { return at(betTotalCnt, slot); }
  int64_t GetWinnerVey(int slot) const { return at(maxBetVey, slot); }

 private:
  template <class T>
  static T at(const std::array<T, slots>& values, int slot) {
    return slot >= 0 && slot < slots ? values[slot] : 0;
  }
};

struct MISSION_BETTING_SCHEDULE : BASE_SCHEDULE {
  std::array<MISSION_BETTING_HISTORY, 8> history;
  void fields(auto&& f) {
    BASE_SCHEDULE::fields(f);
    FIELDS(history);
  }
  int64_t CurrentDay() const { return (now() - startTime) / TimeManager::DAY_SEC; }  // the first is 0
  // None on the first day. As long as it isn't told yet, it is of no day.
  const MISSION_BETTING_HISTORY* YesterdayHistory() const {
    const int64_t day = CurrentDay();
    return day >= 1 && day <= std::ssize(history) ? &history[day - 1] : nullptr;
  }
};

// The account's stake in one slot.
struct USER_MISSION_BETTING_INFO {
  static constexpr int64_t unit = Define::MIN_MISSION_BETTING_BETTING_AMOUNT;  // all stakes are multiples
  int32_t seasonID = 0;
  int32_t slot = 0;
  int32_t count = 0;
  int64_t bettingAccumulateVey = 0;
  int64_t resetTime = 0;
  bool rewarded = false;
  void fields(auto&& f) { FIELDS(seasonID, slot, count, bettingAccumulateVey, resetTime, rewarded); }
};
