// Missions that have tables of their own, and what goes with them.
#pragma once

#include "data/records/codec.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

struct MISSION_GUIDE_EXTRA_REWARD {
  static constexpr data::Table table{28, "Phase_Reward"};
  int32_t id = 0;
  int64_t missionSeq = 0;
  int32_t rewardItemType = 0;
  int32_t rewardItemID = 0;
  int64_t rewardItemValue = 0;
  void fields(auto&& f) { FIELDS(id, missionSeq, rewardItemType, rewardItemID, rewardItemValue); }
};

struct MISSION_CVAL_EXCEPTION {
  static constexpr data::Table table{8, "Client/cval_exception"};
  int32_t mltVal = 0;
  int32_t arg = 0;
  void fields(auto&& f) { FIELDS(mltVal, arg); }
};

struct MissionBettingInfo {
  static constexpr data::Table table{148, "mission_betting"};
  int32_t Id = 0;
  int32_t Slot = 0;
  int32_t MissionType = 0;
  int64_t arg1 = 0;
  int64_t arg2 = 0;
  REWARD_ITEM_INFO RewardInfo;
  int32_t LimitVey = 0;
  int32_t Prob = 0;
  data::Text<32> missionDescIndex;
  void fields(auto&& f) {
    FIELDS(Id, Slot, MissionType, arg1, arg2, RewardInfo, LimitVey, Prob, missionDescIndex);
  }
};

struct LEVELUP_PACKAGE_INFO {
  static constexpr data::Table table{88, "levelup_mission"};
  int32_t purchase = 0;
  int32_t level = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  // A level's mission has the level as its number, the one of the package 100 more.
  static constexpr int64_t firstSoldSeq = 100;
  int64_t missionSeq() const { return level + firstSoldSeq * purchase; }
  void fields(auto&& f) { FIELDS(purchase, level, rewardItemInfo); }
};

struct RANKER_MISSION_INFO {
  static constexpr data::Table table{92, "ranker_mission"};
  int64_t missionSeq = 0;
  int32_t coolTimeSecond = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  void fields(auto&& f) { FIELDS(missionSeq, coolTimeSecond, rewardItemInfo); }
};

using MISSION_RANKER_INFO = RANKER_MISSION_INFO;
