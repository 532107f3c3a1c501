// When the seasonal contents run.
#pragma once

#include "data/records/codec.h"

struct BASE_SCHEDULE {
  int32_t seasonID = 0;
  int64_t startTime = 0;
  int64_t endTime = 0;
  void fields(auto&& f) { FIELDS(seasonID, startTime, endTime); }
};

struct ODD_RANK_SCHEDULE {
  int32_t season = -1;
  int64_t runStartTime = -1;
  int64_t runEndTime = -1;
  int64_t coolStartTime = -1;
  int64_t coolEndTime = -1;
  int64_t rewardStartTime = -1;
  int64_t rewardEndTime = -1;
  bool isStop = false;
  int32_t cutLineCount = -1;
  void fields(auto&& f) {
    FIELDS(season, runStartTime, runEndTime, coolStartTime, coolEndTime, rewardStartTime, rewardEndTime,
           isStop, cutLineCount);
  }
};

struct WORLD_RUN_SCHEDULE {
  int32_t season = -1;
  int64_t runStartTime = -1;
  int64_t runEndTime = -1;
  int64_t coolStartTime = -1;
  int64_t coolEndTime = -1;
  int64_t rewardStartTime = -1;
  int64_t rewardEndTime = -1;
  bool isStop = false;
  void fields(auto&& f) {
    FIELDS(season, runStartTime, runEndTime, coolStartTime, coolEndTime, rewardStartTime, rewardEndTime,
           isStop);
  }
};

// Two periods of a season in which the ladder points won and lost in matches have rates of their own.
struct SCHEDULE_LP_BURNNING {
  int32_t _seasonID = 0;
  int64_t _startTime1st = 0;
  int64_t _endTime1st = 0;
  int64_t _startTime2nd = 0;
  int64_t _endTime2nd = 0;
  int32_t _winLpRate = 0;
  int32_t _loseLpRate = 0;
  int32_t _addTicketCnt = 0;
  void fields(auto&& f) {
    FIELDS(_seasonID, _startTime1st, _endTime1st, _startTime2nd, _endTime2nd, _winLpRate, _loseLpRate,
           _addTicketCnt);
  }
};

// A round of the ladder.
struct LADDER_SCHEDULE_INFO {
  int32_t season = -1;
  int32_t round = -1;
  int64_t startTime = -1;
  int64_t endTime = -1;
  bool isFinal = false;
  data::Text<32> desc;
  void fields(auto&& f) { FIELDS(season, round, startTime, endTime, isFinal, desc); }
};

struct GUILD_RAID_SCHEDULE {
  int32_t season = -1;
  int32_t id = 0;  // the boss
  int64_t startTime = 0;
  int64_t endTime = 0;
  int64_t runTime = 0;
  int64_t coolTime = 0;
  int64_t rewardTime = 0;
  int32_t prevBossID = -1;  // not part of the record; the schedule message sends it after the record
  void fields(auto&& f) { FIELDS(season, id, startTime, endTime, runTime, coolTime, rewardTime); }
  void Clear() {
    const int32_t boss = prevBossID;
    *this = {};
    season = 0;
    prevBossID = boss;
  }
  bool IsEnableReward(int64_t now) const { return coolTime <= now && now <= rewardTime; }
};

struct GUILD_RAID_SCHEDULE_DATA {
  int32_t id = 0;
  int64_t startTime = 0;
  int64_t endTime = 0;
  int64_t runTime = 0;
  int64_t coolTime = 0;
  void fields(auto&& f) { FIELDS(id, startTime, endTime, runTime, coolTime); }
};

struct MATCHING_CARD_SCHEDULE {
  int32_t seasonID = 0;
  int64_t startTime = 0;
  int64_t endTime = 0;
  void fields(auto&& f) { FIELDS(seasonID, startTime, endTime); }
};

struct LUCKY_DRAW_SCHEDULE {
  int32_t _seasonID = 0;
  int64_t _startTime = 0;
  int64_t _endTime = 0;
  void fields(auto&& f) { FIELDS(_seasonID, _startTime, _endTime); }
};

// The stepping-stone season.
struct BANNER_GUIDE_SCHEDULE {
  int32_t _seasonID = 0;
  int64_t _startTime = 0;
  int64_t _endTime = 0;
  void fields(auto&& f) { FIELDS(_seasonID, _startTime, _endTime); }
};

struct BLOCK_ENHANCE_SCHEDULE {
  int32_t mapAbilityID = 0;  // the map ability that the season enhances
  int64_t startTime = 0;
  int64_t endTime = 0;
  void fields(auto&& f) { FIELDS(mapAbilityID, startTime, endTime); }
};
