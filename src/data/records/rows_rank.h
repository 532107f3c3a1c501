// Rankings, ladders, their rewards and what marks a ranker.
#pragma once

#include "data/records/codec.h"
#include "data/records/converted.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

struct RANK_INFO {
  static constexpr data::Table table{20, "rankinfo"};
  int32_t week = 0;
  int32_t hour = 0;
  int32_t weekCycle = 0;
  int64_t asset_grandcount = 0;
  void fields(auto&& f) { FIELDS(week, hour, weekCycle, asset_grandcount); }
};

struct RANK_INFO_LADDER {
  static constexpr data::Table table{76, "ladder_point_info"};
  int64_t ladderPointRate = 0;
  double geniusLoseRateValue = 0;
  double newbieLoseRateValue = 0;
  int64_t shieldRate = 0;
  int32_t shield_ItemType = 0;
  int64_t shield_ItemValue = 0;
  int64_t shield_ItemValue_Min = 0;
  int64_t shield_ItemValue_Max = 0;
  int64_t adjustLP = 0;
  double adjustRateLP = 0;
  void fields(auto&& f) {
    FIELDS(ladderPointRate, geniusLoseRateValue, newbieLoseRateValue, shieldRate, shield_ItemType,
           shield_ItemValue, shield_ItemValue_Min, shield_ItemValue_Max, adjustLP, adjustRateLP);
  }
};

struct RANK_REWARD_ASSET_INFO {
  static constexpr data::Table table{180, "rankreward_asset", "rankreward_asset_{0}"};
  int32_t rank_id = -1;
  int32_t rank_min = -1;
  int32_t rank_max = -1;
  int32_t view_effect = -1;
  data::Text<32> rankStringIndex;
  data::Text<128> displayResource;
  int32_t grade = 0;
  void fields(auto&& f) {
    FIELDS(rank_id, rank_min, rank_max, view_effect, rankStringIndex, displayResource, grade);
  }
};

struct RANK_LADDER_GROUP_INFO {
  static constexpr data::Table table{84, "Group_rank"};
  int32_t grade = -1;
  int32_t groupPeopleNumber = -1;
  int32_t groupCount = -1;
  int64_t groupRate = -1;
  data::Text<32> rankStringIndex;
  data::Text<32> rankConditionStringIndex;
  void fields(auto&& f) {
    FIELDS(grade, groupPeopleNumber, groupCount, groupRate, rankStringIndex, rankConditionStringIndex);
  }
};

struct RANK_REWARD_INFO_LADDER_GROUP {
  static constexpr data::Table table{412, "Group_rank_reward", "Group_rank_reward{0}"};
  int32_t grade = -1;
  int32_t rankMin = -1;
  int32_t rankMax = -1;
  std::array<REWARD_ITEM_INFO, 5> rewardItemInfo;
  void fields(auto&& f) { FIELDS(grade, rankMin, rankMax, rewardItemInfo); }
};

struct RANK_LADDER_GROUP_NEWBIE_INFO {
  static constexpr data::Table table{44, "Group_rank_newbie"};
  int32_t charID = 1;
  int64_t lp = -1;
  data::Text<32> nick;
  void fields(auto&& f) { FIELDS(charID, lp, nick); }
};

// "reward_100" and "reward_30_newbie" go by rank. In "reward_normal" rankMin is a ladder grade and rankMax an
// amount of ladder points; in "reward_newbie" rankMax is a share of all players, in hundredths of a percent.
struct LADDER_RANK_REWARD_INFO {
  static constexpr data::Table table{416, "reward_100", "reward_normal", "reward_30_newbie", "reward_newbie"};
  int32_t rewardSeason = -1;
  int32_t part = -1;
  int32_t rankMin = -1;
  int32_t rankMax = -1;
  std::array<REWARD_ITEM_INFO, 5> rewardItemInfo;
  void fields(auto&& f) { FIELDS(rewardSeason, part, rankMin, rankMax, rewardItemInfo); }
};

// Functions for the rows of "reward_normal".
struct LADDER_RANK_REWARD_INFO_EXTENSION {
  static int GetGrade(const LADDER_RANK_REWARD_INFO& info) { return info.rankMin; }
  static int GetLp(const LADDER_RANK_REWARD_INFO& info) { return info.rankMax; }
  static int GetSubGrade(const LADDER_RANK_REWARD_INFO& info);  // -1 for none
  // Whether this very row stands in that table.
  static bool IsRewardNormal(const LADDER_RANK_REWARD_INFO& info);
};

struct INTERLEAGUE_RANK_REWARD_INFO {
  static constexpr data::Table table{88, "inter_wolrd_rank_reward", "inter_person_rank_reward"};
  int32_t minRank = 0;
  int32_t maxRank = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  void fields(auto&& f) { FIELDS(minRank, maxRank, rewardItemInfo); }
};

struct INTERLEAGUE_CLIENT_INFO {
  static constexpr data::Table table{36, "inter_client_info"};
  int32_t interID = 0;
  data::Text<32> stringIndex;
  void fields(auto&& f) { FIELDS(interID, stringIndex); }
};

struct RANK_REWARD_INFO {
  int32_t rank_id = -1;
  int32_t rank_min = -1;
  int32_t rank_max = -1;
  int64_t score_min = -1;
  int64_t score_max = -1;
  int32_t view_effect = -1;
  std::array<REWARD_ITEM_INFO, 2> rewardItemInfo;
  data::Text<32> rankStringIndex;
  data::Text<128> displayResource;
  int32_t grade = -1;
};

struct RankSeasonTitleInfo {
  static constexpr data::Table table{66, "Client/rank_seasonTitle"};
  data::Date<32> start_day;
  data::Text<32> name_index;
  int16_t league_num = 0;
  void fields(auto&& f) { FIELDS(start_day, name_index, league_num); }
};

struct BOAST_DATA_INFO {
  static constexpr data::Table table{40, "boastAlert"};
  int32_t index = 0;
  int32_t pivot_value = 0;
  data::Text<32> boast_string_key;
  void fields(auto&& f) { FIELDS(index, pivot_value, boast_string_key); }
};

// The links lead to the replay in each language.
struct HALL_OF_FAME_DATA {
  static constexpr data::Table table{1072, "HallofFame"};
  int32_t id = 0;
  data::Text<32> tournamentName;
  int64_t winnerSeq = 0;
  int32_t replayType = 0;
  data::Text<128> link_kr;
  data::Text<128> link_en;
  data::Text<128> link_jp;
  data::Text<128> link_cs;
  data::Text<128> link_ct;
  data::Text<128> link_fr;
  data::Text<128> link_de;
  data::Text<128> link_vt;
  void fields(auto&& f) {
    FIELDS(id, tournamentName, winnerSeq, replayType, link_kr, link_en, link_jp, link_cs, link_ct, link_fr,
           link_de, link_vt);
  }
};

struct RANKER_CHOOSE_PLAYER {
  static constexpr data::Table table{72, "Client/ranker_choose_player"};
  int32_t minRank = 0;
  int32_t maxRank = 0;
  data::Text<64> charEffectName;
  void fields(auto&& f) { FIELDS(minRank, maxRank, charEffectName); }
};

struct RANKER_INGAME_CHAR_EFFECT : RANKER_CHOOSE_PLAYER {
  static constexpr data::Table table{72, "Client/ranker_char_effect"};
};

struct RANKER_LANDMARK_EFFECT {
  static constexpr data::Table table{72, "Client/ranker_landmark"};
  int32_t minRank = 0;
  int32_t maxRank = 0;
  data::Text<64> landMarkPrefabName;
  void fields(auto&& f) { FIELDS(minRank, maxRank, landMarkPrefabName); }
};

struct RANKER_FRAME_EFFECT {
  static constexpr data::Table table{76, "Client/ranker_frame"};
  int32_t grade = 0;
  int32_t minRank = 0;
  int32_t maxRank = 0;
  data::Text<64> frameName;
  void fields(auto&& f) { FIELDS(grade, minRank, maxRank, frameName); }
};

struct RANKER_INGAME_HUD_EFFECT {
  static constexpr data::Table table{136, "Client/hud_effect"};
  int32_t minRank = 0;
  int32_t maxRank = 0;
  data::Text<64> hudEffectNameUp;
  data::Text<64> hudEffectNameDown;
  void fields(auto&& f) { FIELDS(minRank, maxRank, hudEffectNameUp, hudEffectNameDown); }
};

struct RANKER_HONOR_REWARD_INFO {
  data::Text<32> rewardName;
  data::Text<128> rewardResource;
  void fields(auto&& f) { FIELDS(rewardName, rewardResource); }
};

struct RANKER_HONOR_REWARD {
  static constexpr data::Table table{812, "Client/honor_reward_list"};
  int32_t grade = 0;
  int32_t minRank = 0;
  int32_t maxRank = 0;
  std::array<RANKER_HONOR_REWARD_INFO, 5> rankerRewardInfo;
  void fields(auto&& f) { FIELDS(grade, minRank, maxRank, rankerRewardInfo); }
};

struct HONOR_REWARD {
  static constexpr data::Table table{196, "Client/honor_reward"};
  int32_t rankHonorIdx = 0;
  data::Text<128> hudIconName;
  data::Text<64> groundEffectName;
  void fields(auto&& f) { FIELDS(rankHonorIdx, hudIconName, groundEffectName); }
};

struct LADDER_POINT_REWARD {
  static constexpr data::Table table{424, "ladder_point_reward"};
  int32_t season = 0;
  int64_t LP = 0;
  int32_t rank = 0;
  int32_t ladderGrade = 0;
  int32_t ladderSubGrade = 0;
  std::array<REWARD_ITEM_INFO, 5> rewardItemInfo;
  void fields(auto&& f) { FIELDS(season, LP, rank, ladderGrade, ladderSubGrade, rewardItemInfo); }
};

struct LADDER_RANK_SCORE_REWARD {
  static constexpr data::Table table{440, "ladder_damage_reward"};
  int32_t rewardSeason = 0;
  int32_t minRank = 0;
  int32_t maxRank = 0;
  int64_t score = 0;
  std::array<REWARD_ITEM_INFO, 5> rewardItemInfo;
  void fields(auto&& f) {
    FIELDS(rewardSeason, minRank, maxRank, score);
    for (int i = 0; i < 5; ++i) {
      data::skip<4>(f);
      FIELDS(rewardItemInfo[i]);
    }
  }
};

struct ODD_RANK_REWARD {
  static constexpr data::Table table{536, "odd_rank_reward", "even_rank_reward"};
  int32_t min = 0;
  int32_t max = 0;
  std::array<REWARD_ITEM_INFO, 5> rewardItem;
  data::Text<128> rewardIcon;
  void fields(auto&& f) { FIELDS(min, max, rewardItem, rewardIcon); }
};
