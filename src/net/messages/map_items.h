// Items, choices and abilities of the maps that have only one or two messages.
#pragma once

#include "data/records/theme_map_records.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_SELECT_QUEST : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_SELECT_QUEST;
  P_CG_SELECT_QUEST() { type = ID; }
  int32_t selectIndex = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(selectIndex);
  }
};

struct P_CG_USE_QUEST : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USE_QUEST;
  P_CG_USE_QUEST() { type = ID; }
  int32_t questId = 0;
  int32_t targetBlockID = 0;
  int64_t targetPlayerID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(questId, targetBlockID, targetPlayerID);
  }
};

struct P_CG_SELECT_SUGAR_HIGH : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_SELECT_SUGAR_HIGH;
  P_CG_SELECT_SUGAR_HIGH() { type = ID; }
  int32_t selectSugarHigh = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(selectSugarHigh);
  }
};

struct P_CG_SELECT_AQUA_CRASH : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_SELECT_AQUA_CRASH;
  P_CG_SELECT_AQUA_CRASH() { type = ID; }
  int32_t selectIndex = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(selectIndex);
  }
};

struct P_CG_REFRESH_MAP_4TH_BUFF : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_MAP_4TH_BUFF;
  P_CG_REFRESH_MAP_4TH_BUFF() { type = ID; }
  int32_t coinCost = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(coinCost);
  }
};

struct P_CG_GAME_MAP_USE_ITEM : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_GAME_MAP_USE_ITEM;
  P_CG_GAME_MAP_USE_ITEM() { type = ID; }
  int32_t targetBlockId = 0;
  int64_t targetPlayerID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(targetBlockId, targetPlayerID);
  }
};

struct P_CG_USE_ICE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USE_ICE;
  P_CG_USE_ICE() { type = ID; }
  int32_t targetBlockId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(targetBlockId);
  }
};

struct P_CG_USE_CIRCUS_TICKET : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USE_CIRCUS_TICKET;
  P_CG_USE_CIRCUS_TICKET() { type = ID; }
  int32_t targetBlockId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(targetBlockId);
  }
};

struct P_CG_USE_RPG_SCROLL : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USE_RPG_SCROLL;
  P_CG_USE_RPG_SCROLL() { type = ID; }
  int32_t _scollId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_scollId);
  }
};

struct P_CG_USE_CLOCKWORK_ABILITY : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USE_CLOCKWORK_ABILITY;
  P_CG_USE_CLOCKWORK_ABILITY() { type = ID; }
  int32_t targetBlockId = -1;
  int64_t targetPlayerId = 0;
  int32_t abilityId = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(targetBlockId, targetPlayerId, abilityId);
  }
};

struct P_GC_GHOST_CITY_INFO : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_GHOST_CITY_INFO;
  struct GhostCity {
    int32_t id = 0;
    int32_t grade = 0;
    void fields(auto&& f) { FIELDS(id, grade); }
  };
  int32_t cityCount = 0;
  std::vector<GhostCity> cityList;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(cityCount);
    f.names("cityList").counted(cityList, cityCount);
  }
};

struct P_GC_SELECT_BLACK_HOLE_BLOCK : PACKET_GAME_BASE {};

struct P_GC_SELECT_QUEST : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_SELECT_QUEST;
  std::array<int32_t, 2> _selectQuestIndex{};
  std::array<int32_t, 2> _selectQuestState{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_selectQuestIndex, _selectQuestState);
  }
};

struct P_GC_SELECT_QUEST_FIN : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_SELECT_QUEST_FIN;
};

struct P_GC_SELECT_QUEST_NOTICE : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_SELECT_QUEST_NOTICE;
  int32_t _selectQuestIndex = 0;
  int32_t _selectQuestState = 0;
  int32_t _curCount = 0;
  int32_t _pivotCount = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_selectQuestIndex, _selectQuestState, _curCount, _pivotCount);
  }
};

struct P_GC_SELECT_SUGAR_HIGH : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_SELECT_SUGAR_HIGH;
  std::array<int32_t, 2> _sugarHighSelect{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_sugarHighSelect);
  }
};

struct P_GC_CANDY_TIME : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_CANDY_TIME;
  std::array<int32_t, 30> _candyTimeBuffBlockId{};
  std::array<int32_t, 30> _candyTimeBuffValue{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_candyTimeBuffBlockId, _candyTimeBuffValue);
  }
};

struct P_GC_CHANGE_OWNER_COW_KING : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_CHANGE_OWNER_COW_KING;
  int32_t _blockID = 0;
  int32_t _stepCount = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_blockID, _stepCount);
  }
};

struct P_GC_ACTIVE_COW_KING : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_ACTIVE_COW_KING;
  int32_t _blockID = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_blockID);
  }
};

struct P_GC_SELECT_AQUA_CRASH : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_SELECT_AQUA_CRASH;
};

struct P_GC_REFRESH_MAP_4TH_BUFF : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_MAP_4TH_BUFF;
  std::array<int32_t, 5> _selectBuffIDList{};
  int32_t _refreshCoin = 0;
  int32_t _map4thCoin = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_selectBuffIDList, _refreshCoin, _map4thCoin);
  }
};

struct P_GC_GAME_MAP_GET_ITEM : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_GAME_MAP_GET_ITEM;
  int32_t gameMapDataID = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(gameMapDataID);
  }
};

struct P_GC_GAME_MAP_USE_ITEM : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_GAME_MAP_USE_ITEM;
  int32_t gameMapDataID = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(gameMapDataID);
  }
};

struct P_GC_SHOW_GALAXY : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_SHOW_GALAXY;
  int32_t galaxyID = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(galaxyID);
  }
};

struct P_GC_USE_ICE : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_USE_ICE;
  bool enableUse = false;
  int32_t enableCount = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(enableUse, enableCount);
  }
};

struct P_GC_USE_CIRCUS_TICKET : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_USE_CIRCUS_TICKET;
  bool enableUse = false;
  int32_t enableCount = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(enableUse, enableCount);
  }
};

struct P_GC_ACQUIRE_RPG_SCROLL : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_ACQUIRE_RPG_SCROLL;
  int32_t _acquireId = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(_acquireId);
  }
};

struct P_GC_MAP_ABILITY : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_MAP_ABILITY;
  int64_t targetPlayerId = 0;
  int32_t abilityType = 0;
  int32_t addAbilityValue = 0;
  int32_t causeType = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(targetPlayerId, abilityType, addAbilityValue, causeType);
  }
};

struct P_GC_UPDATE_MAT_INFO : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_UPDATE_MAT_INFO;
  bool isUpdate = false;
  std::array<int32_t, 15> matId{};
  std::array<int64_t, 15> matOwnerId{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(isUpdate, matId, matOwnerId);
  }
};

struct P_GC_UPDATE_CLOCKWORK_INFO : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_UPDATE_CLOCKWORK_INFO;
  std::array<int32_t, 4> clockworkAbilityIds{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(clockworkAbilityIds);
  }
};

struct P_GC_UPDATE_MAT_ABILITY : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_UPDATE_MAT_ABILITY;
  std::array<MAT_ABILITY_DATA, 4> matAbilityData;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(matAbilityData);
  }
};

struct P_GC_ON_GOLD_COW : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_ON_GOLD_COW;
  int32_t goldCowStep = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(goldCowStep);
  }
};

struct P_GC_SET_MAP_ABILITY_GRADE : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_SET_MAP_ABILITY_GRADE;
  int64_t targetPlayerID = 0;
  int32_t grade = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(targetPlayerID, grade);
  }
};

struct P_GC_MOON_INFO : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_MOON_INFO;
  int32_t remainedCount = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(remainedCount);
  }
};
