// The state of the jackpot, with its winners.
#pragma once

#include "core/game_state.h"
#include "data/records/jackpot_records.h"
#include "data/records/web_user.h"

struct JACKPOT_AMOUNT_INFO;

// A winner of the running season.
struct JACKPOT_HISTORY_SEASON {
  UserInfo userInfo;
  int32_t rank = 0;
  int64_t jackpotValue = 0;
  int64_t createtime = 0;
  void ParseJson(data::JsonNode node);
};

// A winner of an earlier season.
struct JACKPOT_HISTORY_WINNERS {
  UserInfo userInfo;
  int32_t season = 0;
  int64_t jackpotValue = 0;
  bool isReward = true;  // the reward was taken
  void ParseJson(data::JsonNode node);
};

class JACKPOT_DATA {
 public:
  int64_t AccumedVey() const { return accumedVey_; }  // what is in the pot
  const USER_JACKPOT_INFO& UserJackpotInfo() const { return info_; }
  const std::vector<JACKPOT_HISTORY_SEASON>& SeasonWinners() const { return lstSeasonWinners_; }
  const std::vector<JACKPOT_HISTORY_WINNERS>& HistoryWinners() const { return lstHistoryWinners_; }
  bool IsShowWinnerPopup = false;

  bool IsEnable() const { return info_._season > 0; }
  bool IsExistHistoryReward() const;  // whether a reward waits to be taken
  bool IsCanPlayJackot(const JACKPOT_AMOUNT_INFO& amount) const;

  // Winners are announced to accounts on the normal attendance stamp only.
  void UpdateUserJackpotInfo(const USER_JACKPOT_INFO& info, bool isNormalStampUser);
  void UpdateAccumedVey(int64_t vey) { accumedVey_ = vey; }
  void UpdateWinners(std::vector<JACKPOT_HISTORY_SEASON> season,
                     std::vector<JACKPOT_HISTORY_WINNERS> history);
  void UpdateHistoryReward(int32_t season);  // the reward was taken
  void Clear();

 private:
  int64_t accumedVey_ = 0;
  USER_JACKPOT_INFO info_;
  std::vector<JACKPOT_HISTORY_SEASON> lstSeasonWinners_;    // by rank, then time
  std::vector<JACKPOT_HISTORY_WINNERS> lstHistoryWinners_;  // the largest win first
};
// Matches fill its ticket, too.
inline JACKPOT_DATA& UserJackpotData() { return gameState<JACKPOT_DATA>(); }
