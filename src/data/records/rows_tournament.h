// League tournaments.
#pragma once

#include "data/records/codec.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

struct LEAGUE_TOURNAMENT_LIMIT_MODE {
  enum Type : int32_t { LG_NONE, LG_SKILLCARD, LG_CHARACTER, LG_GOODS, LG_DICE, END };
};

struct LEAGUE_TOURNAMENT_COMMON_INFO {
  static constexpr data::Table table{132, "league_tnm_common_info"};
  int32_t mode = 0;  // LEAGUE_TOURNAMENT_LIMIT_MODE
  data::Text<32> tournamentName;
  data::Text<32> tournamentDesc;
  data::Text<32> tournamentRule;
  data::Text<32> titleSpritename;
  void fields(auto&& f) { FIELDS(mode, tournamentName, tournamentDesc, tournamentRule, titleSpritename); }
};

struct LEAGUE_TOURNAMENT_TIME_INFO {
  static constexpr data::Table table{124, "league_tnm_time_info"};
  int32_t userCount = 0;
  int32_t matchingWaitTime = 0;
  int32_t startWeek = 0;
  int64_t registStartTime = 0;
  int64_t registEndTime = 0;
  int64_t matchStartTime = 0;
  std::array<int64_t, 4> stageStartTime{};
  std::array<int64_t, 4> stageEndTime{};
  int64_t matchEndTime = 0;
  int64_t resultGuideStartTime = 0;
  int64_t resultGuideEndTime = 0;
  void fields(auto&& f) {
    FIELDS(userCount, matchingWaitTime, startWeek, registStartTime, registEndTime, matchStartTime);
    // The stages stand in the order of play, and index 0 is the final.
    FIELDS(stageStartTime[3], stageEndTime[3]);
    FIELDS(stageStartTime[2], stageEndTime[2]);
    FIELDS(stageStartTime[1], stageEndTime[1]);
    FIELDS(stageStartTime[0], stageEndTime[0]);
    FIELDS(matchEndTime, resultGuideStartTime, resultGuideEndTime);
  }
};

struct LEAGUE_TOURNAMENT_REWARD_INFO {
  static constexpr data::Table table{416, "league_tnm_reward_{0}"};
  int32_t stage = 0;
  int32_t isLimitMode = 0;
  int32_t maxRank = 0;
  int32_t maxRate = 0;
  std::array<REWARD_ITEM_INFO, 5> rewardItemInfoList;
  void fields(auto&& f) { FIELDS(stage, isLimitMode, maxRank, maxRate, rewardItemInfoList); }
};

// The item that players up to a rank apply with.
struct LEAGUE_TOURNAMENT_APPLY_INFO {
  static constexpr data::Table table{88, "league_tnm_apply_info"};
  int32_t maxRank = 0;
  int32_t maxRate = 0;
  int32_t itemType = 0;
  int32_t itemInfo = 0;
  int64_t itemValue = 0;
  data::Text<32> nameIndex;
  data::Text<32> messageIndex;
  void fields(auto&& f) { FIELDS(maxRank, maxRate, itemType, itemInfo, itemValue, nameIndex, messageIndex); }
};
