// Items, choices and abilities of the maps that have only a few messages.
#pragma once

#include "data/records/theme_map_records.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_SELECT_QUEST : net::Request<Packet_CG::CG_SELECT_QUEST> {
  int32_t selectIndex = 0;
  void fields(auto&& f) { FIELDS(selectIndex); }
};

struct P_CG_USE_QUEST : net::Request<Packet_CG::CG_USE_QUEST> {
  int32_t questId = 0;
  int32_t targetBlockID = 0;
  int64_t targetPlayerID = 0;
  void fields(auto&& f) { FIELDS(questId, targetBlockID, targetPlayerID); }
};

struct P_CG_SELECT_SUGAR_HIGH : net::Request<Packet_CG::CG_SELECT_SUGAR_HIGH> {
  int32_t selectSugarHigh = 0;
  void fields(auto&& f) { FIELDS(selectSugarHigh); }
};

struct P_CG_SELECT_AQUA_CRASH : net::Request<Packet_CG::CG_SELECT_AQUA_CRASH> {
  int32_t selectIndex = 0;
  void fields(auto&& f) { FIELDS(selectIndex); }
};

struct P_CG_REFRESH_MAP_4TH_BUFF : net::Request<Packet_CG::CG_REFRESH_MAP_4TH_BUFF> {
  int32_t coinCost = 0;
  void fields(auto&& f) { FIELDS(coinCost); }
};

struct P_CG_GAME_MAP_USE_ITEM : net::Request<Packet_CG::CG_GAME_MAP_USE_ITEM> {
  int32_t targetBlockId = 0;
  int64_t targetPlayerID = 0;
  void fields(auto&& f) { FIELDS(targetBlockId, targetPlayerID); }
};

struct P_CG_USE_ICE : net::Request<Packet_CG::CG_USE_ICE> {
  int32_t targetBlockId = 0;
  void fields(auto&& f) { FIELDS(targetBlockId); }
};

struct P_CG_USE_CIRCUS_TICKET : net::Request<Packet_CG::CG_USE_CIRCUS_TICKET> {
  int32_t targetBlockId = 0;
  void fields(auto&& f) { FIELDS(targetBlockId); }
};

struct P_CG_USE_RPG_SCROLL : net::Request<Packet_CG::CG_USE_RPG_SCROLL> {
  int32_t _scollId = 0;
  void fields(auto&& f) { FIELDS(_scollId); }
};

struct P_CG_USE_CLOCKWORK_ABILITY : net::Request<Packet_CG::CG_USE_CLOCKWORK_ABILITY> {
  int32_t targetBlockId = -1;
  int64_t targetPlayerId = 0;
  int32_t abilityId = 0;
  void fields(auto&& f) { FIELDS(targetBlockId, targetPlayerId, abilityId); }
};

struct P_GC_GHOST_CITY_INFO : net::MatchMessage<Packet_GC::GC_GHOST_CITY_INFO> {
  struct GhostCity {
    int32_t id = 0;
    int32_t grade = 0;
    void fields(auto&& f) { FIELDS(id, grade); }
  };
  int32_t cityCount = 0;
  std::vector<GhostCity> cityList;
  void fields(auto&& f) {
    FIELDS(cityCount);
    f.names("cityList").counted(cityList, cityCount);
  }
};

struct P_GC_SELECT_BLACK_HOLE_BLOCK : PACKET_GAME_BASE {};

struct P_GC_SELECT_QUEST : net::MatchMessage<Packet_GC::GC_SELECT_QUEST> {
  std::array<int32_t, 2> _selectQuestIndex{};
  std::array<int32_t, 2> _selectQuestState{};
  void fields(auto&& f) { FIELDS(_selectQuestIndex, _selectQuestState); }
};

struct P_GC_SELECT_QUEST_FIN : net::MatchMessage<Packet_GC::GC_SELECT_QUEST_FIN> {};

struct P_GC_SELECT_QUEST_NOTICE : net::MatchMessage<Packet_GC::GC_SELECT_QUEST_NOTICE> {
  int32_t _selectQuestIndex = 0;
  int32_t _selectQuestState = 0;
  int32_t _curCount = 0;
  int32_t _pivotCount = 0;
  void fields(auto&& f) { FIELDS(_selectQuestIndex, _selectQuestState, _curCount, _pivotCount); }
};

struct P_GC_SELECT_SUGAR_HIGH : net::MatchMessage<Packet_GC::GC_SELECT_SUGAR_HIGH> {
  std::array<int32_t, 2> _sugarHighSelect{};
  void fields(auto&& f) { FIELDS(_sugarHighSelect); }
};

struct P_GC_CANDY_TIME : net::MatchMessage<Packet_GC::GC_CANDY_TIME> {
  std::array<int32_t, 30> _candyTimeBuffBlockId{};
  std::array<int32_t, 30> _candyTimeBuffValue{};
  void fields(auto&& f) { FIELDS(_candyTimeBuffBlockId, _candyTimeBuffValue); }
};

struct P_GC_CHANGE_OWNER_COW_KING : net::MatchMessage<Packet_GC::GC_CHANGE_OWNER_COW_KING> {
  int32_t _blockID = 0;
  int32_t _stepCount = 0;
  void fields(auto&& f) { FIELDS(_blockID, _stepCount); }
};

struct P_GC_ACTIVE_COW_KING : net::MatchMessage<Packet_GC::GC_ACTIVE_COW_KING> {
  int32_t _blockID = 0;
  void fields(auto&& f) { FIELDS(_blockID); }
};

struct P_GC_SELECT_AQUA_CRASH : net::MatchMessage<Packet_GC::GC_SELECT_AQUA_CRASH> {};

struct P_GC_REFRESH_MAP_4TH_BUFF : net::MatchMessage<Packet_GC::GC_REFRESH_MAP_4TH_BUFF> {
  std::array<int32_t, 5> _selectBuffIDList{};
  int32_t _refreshCoin = 0;
  int32_t _map4thCoin = 0;
  void fields(auto&& f) { FIELDS(_selectBuffIDList, _refreshCoin, _map4thCoin); }
};

struct P_GC_GAME_MAP_GET_ITEM : net::MatchMessage<Packet_GC::GC_GAME_MAP_GET_ITEM> {
  int32_t gameMapDataID = 0;
  void fields(auto&& f) { FIELDS(gameMapDataID); }
};

struct P_GC_GAME_MAP_USE_ITEM : net::MatchMessage<Packet_GC::GC_GAME_MAP_USE_ITEM> {
  int32_t gameMapDataID = 0;
  void fields(auto&& f) { FIELDS(gameMapDataID); }
};

struct P_GC_SHOW_GALAXY : net::MatchMessage<Packet_GC::GC_SHOW_GALAXY> {
  int32_t galaxyID = 0;
  void fields(auto&& f) { FIELDS(galaxyID); }
};

struct P_GC_USE_ICE : net::MatchMessage<Packet_GC::GC_USE_ICE> {
  bool enableUse = false;
  int32_t enableCount = 0;
  void fields(auto&& f) { FIELDS(enableUse, enableCount); }
};

struct P_GC_USE_CIRCUS_TICKET : net::MatchMessage<Packet_GC::GC_USE_CIRCUS_TICKET> {
  bool enableUse = false;
  int32_t enableCount = 0;
  void fields(auto&& f) { FIELDS(enableUse, enableCount); }
};

struct P_GC_ACQUIRE_RPG_SCROLL : net::MatchMessage<Packet_GC::GC_ACQUIRE_RPG_SCROLL> {
  int32_t _acquireId = 0;
  void fields(auto&& f) { FIELDS(_acquireId); }
};

struct P_GC_MAP_ABILITY : net::MatchMessage<Packet_GC::GC_MAP_ABILITY> {
  int64_t targetPlayerId = 0;
  int32_t abilityType = 0;
  int32_t addAbilityValue = 0;
  int32_t causeType = 0;
  void fields(auto&& f) { FIELDS(targetPlayerId, abilityType, addAbilityValue, causeType); }
};

struct P_GC_UPDATE_MAT_INFO : net::MatchMessage<Packet_GC::GC_UPDATE_MAT_INFO> {
  bool isUpdate = false;
  std::array<int32_t, 15> matId{};
  std::array<int64_t, 15> matOwnerId{};
  void fields(auto&& f) { FIELDS(isUpdate, matId, matOwnerId); }
};

struct P_GC_UPDATE_CLOCKWORK_INFO : net::MatchMessage<Packet_GC::GC_UPDATE_CLOCKWORK_INFO> {
  std::array<int32_t, 4> clockworkAbilityIds{};
  void fields(auto&& f) { FIELDS(clockworkAbilityIds); }
};

struct P_GC_UPDATE_MAT_ABILITY : net::MatchMessage<Packet_GC::GC_UPDATE_MAT_ABILITY> {
  std::array<MAT_ABILITY_DATA, 4> matAbilityData;
  void fields(auto&& f) { FIELDS(matAbilityData); }
};

struct P_GC_ON_GOLD_COW : net::MatchMessage<Packet_GC::GC_ON_GOLD_COW> {
  int32_t goldCowStep = 0;
  void fields(auto&& f) { FIELDS(goldCowStep); }
};

struct P_GC_SET_MAP_ABILITY_GRADE : net::MatchMessage<Packet_GC::GC_SET_MAP_ABILITY_GRADE> {
  int64_t targetPlayerID = 0;
  int32_t grade = 0;
  void fields(auto&& f) { FIELDS(targetPlayerID, grade); }
};

struct P_GC_MOON_INFO : net::MatchMessage<Packet_GC::GC_MOON_INFO> {
  int32_t remainedCount = 0;
  void fields(auto&& f) { FIELDS(remainedCount); }
};
