// The world run: its stages, missions, blocks, cards and rewards.
#pragma once

#include "data/records/codec.h"
#include "data/records/converted.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

struct STAGE_GROUP_RUN_INFO {
  static constexpr data::Table table{140, "worldrun_stagegroup_info"};
  int32_t ID = 0;
  int32_t min = 0;
  int32_t max = 0;
  data::IntList<128> mapBGIDs;
  void fields(auto&& f) { FIELDS(ID, min, max, mapBGIDs); }
};

struct MISSION_RUN_INFO {
  static constexpr data::Table table{104, "worldrun_mission_info"};
  enum Mission : int32_t { Key = 1, Point, Start, Number, EradicateDevil, MoveCharacter };

  int32_t ID = 0;
  int32_t mission = 0;
  data::Text<32> value;
  data::Text<32> missionName;
  data::Text<32> desc;
  void fields(auto&& f) { FIELDS(ID, mission, value, missionName, desc); }
};

struct BLOCK_RUN_INFO {
  static constexpr data::Table table{684, "worldrun_block_info"};
  struct BLOCK {
    enum Type : int32_t {
      BLOCK_FORWARD_1 = 10,
      BLOCK_TWICE = 11,
      BLOCK_JUMP = 12,
      BLOCK_POWER = 13,
      BLOCK_ANGEL = 14,
      BLOCK_EMPTY = 15,
      BLOCK_FORWARD_2 = 16,
      BLOCK_FORWARD_3 = 17,
      BLOCK_ROLLBACK = 100,
      BLOCK_TRAP = 101,
      BLOCK_TORNADO = 102,
      BLOCK_BACKWARD_1 = 103,
      BLOCK_POINT_10 = 105,
      BLOCK_POINT_30 = 106,
      BLOCK_POINT_50 = 107,
      BLOCK_POINT_20 = 108,
      BLOCK_POINT_40 = 109,
      BLOCK_POINT_80 = 110,
      BLOCK_KEY = 114,
      BLOCK_NUMBER_1 = 116,
      BLOCK_NUMBER_2 = 117,
      BLOCK_NUMBER_3 = 118,
      BLOCK_PRECIPICE = 119,
      BLOCK_PICKPOCKET = 120,
      BLOCK_DEVIL = 121,
      BLOCK_ERADICATE_DEVIL = 122,
      BLOCK_HALFHALF = 123,
      BLOCK_TELEPORT = 124,
      BLOCK_CHANGECARD = 125,
      BLOCK_STOP = 126,
      BLOCK_RESET_ERADICATE_DEVIL = 127,
      BLOCK_REWARD = 9181021
    };
  };
  enum class Type : int32_t {
    TwoForward = 1,
    Double = 2,
    Jump = 3,
    ActionPoint = 4,
    Angel = 5,
    RollBack = 6,
    Trap = 7,
    Tornado = 8,
    OneBackWard = 9,
    Point = 11,
    Key = 13,
    Number = 14,
    Start = 15,
    Empty = 16,
    Precipice = 17,
    Pickpocket = 18,
    Devil = 19,
    EradicateDevil = 20,
    Halfhalf = 21,
    Teleport = 22,
    ChangeCard = 23,
    Stop = 24,
    ResetEradicateDevil = 25
  };
  enum class Kind : int32_t { Help = 1, Disturbance, Item, Start, Empty, Neutrality };

  int32_t ID = 0;  // BLOCK
  Type type{};
  Kind kind{};
  data::Text<32> blockName;
  data::Text<128> bodyPath;
  data::Text<128> pictoPath;
  data::Text<128> iconPath;
  data::Text<128> desc;
  data::Text<128> alertDesc;
  void fields(auto&& f) { FIELDS(ID, type, kind, blockName, bodyPath, pictoPath, iconPath, desc, alertDesc); }
};

// How many of a block a mission's map gets.
struct CREATE_RUN_INFO {
  static constexpr data::Table table{16, "worldrun_create_info"};
  int32_t missionID = 0;
  int32_t blockID = 0;
  int32_t minCount = 0;
  int32_t maxCount = 0;
  void fields(auto&& f) { FIELDS(missionID, blockID, minCount, maxCount); }
};

struct MAP_RUN_INFO {
  static constexpr data::Table table{280, "worldrun_map_info"};
  int32_t ID = 0;
  int32_t stageRunID = 0;
  int32_t missionRunID = 0;
  data::IntList<256> blockRunIDs;
  int32_t rewardBlockIndex = 0;
  int32_t mapBuffID = 0;
  int32_t mapBGID = 0;  // the board whose look this one borrows
  void fields(auto&& f) {
    FIELDS(ID, stageRunID, missionRunID, blockRunIDs, rewardBlockIndex, mapBuffID, mapBGID);
  }
};

struct CARD_RUN_INFO {
  static constexpr data::Table table{464, "worldrun_card_info"};
  struct CARD {
    enum Type : int32_t {
      CARD_MOVE_1 = 1,
      CARD_MOVE_2,
      CARD_MOVE_3,
      CARD_MOVE_4,
      CARD_MOVE_5,
      CARD_MOVE_6,
      CARD_TELEPORT_ALL,
      CARD_TELEPORT_SIDE_3,
      CARD_MOVE_12,
      CARD_FIND_BACK_NEAREST_HELP_BOCK,
      CARD_FIND_FORWARD_NEAREST_ITEM_BLOCK,
      CARD_MOVE_7,
      CARD_MOVE_8,
      CARD_MOVE_9,
      CARD_MOVE_10,
      CARD_MOVE_11
    };
  };
  enum class EType : int32_t { Normal = 1, Lucky };

  EType type{};
  int32_t ID = 0;  // CARD
  int32_t prob = 0;
  int32_t value = 0;
  data::Text<128> cardName;
  data::Text<128> desc;
  data::Text<128> path;
  data::Text<64> customFrame;
  void fields(auto&& f) { FIELDS(type, ID, prob, value, cardName, desc, path, customFrame); }
};

struct BUFF_RUN_INFO {
  static constexpr data::Table table{260, "worldrun_buff_info"};
  int32_t ID = 0;
  data::Text<128> spriteName;
  data::Text<128> desc;
  void fields(auto&& f) { FIELDS(ID, spriteName, desc); }
};

// The reward for ranks up to `rankMax`.
struct RANK_REWARD_RUN_INFO {
  static constexpr data::Table table{404, "worldrun_rank_reward"};
  int32_t rankMax = 0;
  std::array<REWARD_ITEM_INFO, 5> rewardItemInfos;
  void fields(auto&& f) { FIELDS(rankMax, rewardItemInfos); }
};

// The reward from the stage `stageMax` on.
struct STAGE_REWARD_RUN_INFO {
  static constexpr data::Table table{404, "worldrun_stage_reward"};
  int32_t stageMax = 0;
  std::array<REWARD_ITEM_INFO, 5> rewardItemInfos;
  void fields(auto&& f) { FIELDS(stageMax, rewardItemInfos); }
};

struct BLOCK_REWARD_RUN_INFO {
  static constexpr data::Table table{84, "worldrun_block_reward"};
  int32_t stageMax = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  void fields(auto&& f) { FIELDS(stageMax, rewardItemInfo); }
};
