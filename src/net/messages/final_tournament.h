// The final tournament.
#pragma once

#include "data/records/item_base.h"
#include "data/records/tournament_records.h"
#include "data/records/user_equip.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Lets the client read the state of the final tournament and its players, and store and read back
// its own equipment for it. The two equipment structs with members use the same array of three
// records, so what is reported and what is returned have one shape. Answers without members say
// all they have to say by their packet id.
struct P_CG_FINAL_TOURNAMENT_INFO : net::Question<Packet_CG::CG_FINAL_TOURNAMENT_INFO> {};

struct P_CG_FINAL_TOURNAMENT_PLAYER_INFO : net::Question<Packet_CG::CG_FINAL_TOURNAMENT_PLAYER_INFO> {};

struct P_CG_USER_FINAL_TOURNAMENT_EQUIP : net::Report<Packet_CG::CG_USER_FINAL_TOURNAMENT_EQUIP> {
  std::array<USER_TOURNAMENT_EQUIP_INFO, 3> _equipInfo;
  void fields(auto&& f) { FIELDS(_equipInfo); }
};

struct P_CG_USER_FINAL_TOURNAMENT_EQUIP_INFO : net::Question<Packet_CG::CG_USER_FINAL_TOURNAMENT_EQUIP_INFO> {
};

struct P_GC_FINAL_TOURNAMENT_INFO : net::Message<Packet_GC::GC_FINAL_TOURNAMENT_INFO> {
  int32_t state = 0;
  int32_t stage = 0;
  int32_t playerCount = 0;
  int32_t stageCount = 0;
  int32_t characterSubCnt = 0;
  // The braces matter: without them a std::array of plain integers would start with indeterminate
  // values, unlike the members set to 0 above.
  std::array<int32_t, 3> mapID{};
  std::array<int64_t, 2> accountSeq{};
  data::Text<32> sName;  // this and the next two are keys of the string tables
  data::Text<32> sDescription;
  data::Text<32> sRule;
  // Reads from the outside in as four groups of five items, so rewardInfo[3][4] is the last of 20.
  std::array<std::array<ITEM_BASE, 5>, 4> rewardInfo;
  void fields(auto&& f) {
    FIELDS(state, stage, playerCount, stageCount, characterSubCnt, mapID, accountSeq, sName, sDescription,
           sRule, rewardInfo);
  }
};

struct P_GC_FINAL_TOURNAMENT_PLAYER_INFO : net::Message<Packet_GC::GC_FINAL_TOURNAMENT_PLAYER_INFO> {
  std::array<FINAL_TOURNAMENT_PLAYER_INFO, 2> players;
  int32_t playerState = 0;
  int32_t gameserverID = 0;
  int64_t roomStartTime = 0;
  int64_t gameroomID = 0;
  void fields(auto&& f) { FIELDS(players, playerState, gameserverID, roomStartTime, gameroomID); }
};

struct P_GC_FINAL_TOURNAMENT_CANCEL : net::Message<Packet_GC::GC_FINAL_TOURNAMENT_CANCEL> {};

// Brings back no equipment; the stored records come with P_GC_USER_FINAL_TOURNAMENT_EQUIP_INFO.
struct P_GC_USER_FINAL_TOURNAMENT_EQUIP : net::Message<Packet_GC::GC_USER_FINAL_TOURNAMENT_EQUIP> {};

struct P_GC_USER_FINAL_TOURNAMENT_EQUIP_INFO : net::Message<Packet_GC::GC_USER_FINAL_TOURNAMENT_EQUIP_INFO> {
  std::array<USER_TOURNAMENT_EQUIP_INFO, 3> equipInfo;
  void fields(auto&& f) { FIELDS(equipInfo); }
};
