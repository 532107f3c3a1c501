// Moves, and what happens on the blocks.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Ties packet ids to plain sets of members, one struct per message, with no logic beyond listing
// those members. The CG structs build on net::Request and the GC structs on net::MatchMessage.
// Where a struct has members, its fields() template names them to a visitor f in a fixed order, so
// one list serves whatever visitor is passed. A member left out of that list is not shown to the
// visitor, and one that nobody fills keeps the default written beside it.
struct P_CG_SELECT_PRISON_BREAK_WAY : net::Request<Packet_CG::CG_SELECT_PRISON_BREAK_WAY> {
  bool _byMoney = false;
  // FIELDS is not given the visitor as an argument, so the parameter has to keep the name f.
  void fields(auto&& f) { FIELDS(_byMoney); }
};

struct P_CG_SELECT_REGION : net::Request<Packet_CG::CG_SELECT_REGION> {
  int32_t _block_group = 0;
  void fields(auto&& f) { FIELDS(_block_group); }
};

struct P_CG_SELECT_TELEPORT_CITY : net::Request<Packet_CG::CG_SELECT_TELEPORT_CITY> {
  int32_t _blockID = 0;
  void fields(auto&& f) { FIELDS(_blockID); }
};

struct P_CG_SELECT_BLOCK : net::Request<Packet_CG::CG_SELECT_BLOCK> {
  int32_t blockID = 0;
  void fields(auto&& f) { FIELDS(blockID); }
};

struct P_CG_SELECT_BLOCK_WHEN_START_TURN : net::Request<Packet_CG::CG_SELECT_BLOCK_WHEN_START_TURN> {
  int32_t blockID = 0;
  int32_t selectBuffID = 0;
  void fields(auto&& f) { FIELDS(blockID, selectBuffID); }
};

// Adds no members and no fields() of its own, so beyond what the base holds, the packet id is the
// whole message.
struct P_GC_SELECT_REGION : net::MatchMessage<Packet_GC::GC_SELECT_REGION> {};

struct P_GC_SELECT_TELEPORT_CITY : net::MatchMessage<Packet_GC::GC_SELECT_TELEPORT_CITY> {};

struct P_GC_CHANGE_BLOCK_TYPE : net::MatchMessage<Packet_GC::GC_CHANGE_BLOCK_TYPE> {
  // Has its own fields(), so a visitor can walk into an entry of blockList just as it walks the
  // message.
  struct ChangeBlock {
    int32_t blockID = 0;
    int32_t blockType = 0;
    void fields(auto&& f) { FIELDS(blockID, blockType); }
  };
  // Named to the visitor ahead of blockList, which is then passed together with it. Adding to the
  // vector does not change this number; two entries go with a changeCount of 2.
  int32_t changeCount = 0;
  std::vector<ChangeBlock> blockList;
  void fields(auto&& f) {
    FIELDS(changeCount);
    f.names("blockList").counted(blockList, changeCount);
  }
};

struct P_GC_SELECT_BLOCK : net::MatchMessage<Packet_GC::GC_SELECT_BLOCK> {
  int32_t _ownerType = 0;
  int32_t _selectType = 0;
  int32_t _blockType = 0;
  // The braces set all 26 slots to 0. No count goes with the array, so a used slot can be told
  // from a spare one only by its value.
  std::array<int32_t, 26> _excludeBlockList{};
  int32_t _causeId = 0;
  void fields(auto&& f) { FIELDS(_ownerType, _selectType, _blockType, _excludeBlockList, _causeId); }
};

struct P_GC_SELECT_BLOCK_WHEN_START_TURN : net::MatchMessage<Packet_GC::GC_SELECT_BLOCK_WHEN_START_TURN> {
  std::array<int32_t, 26> _excludeBlockList{};
  int32_t _causeId = 0;
  std::array<int32_t, 5> _selectBuffIDList{};
  int32_t _refreshCoin = 0;
  int32_t _map4thCoin = 0;
  void fields(auto&& f) { FIELDS(_excludeBlockList, _causeId, _selectBuffIDList, _refreshCoin, _map4thCoin); }
};

struct P_GC_UPDATE_PLAY_INFO_RECENT_ARRIVE_CITYS
    : net::MatchMessage<Packet_GC::GC_UPDATE_PLAY_INFO_RECENT_ARRIVE_CITYS> {
  std::array<int32_t, 5> arriveCitys{};
  void fields(auto&& f) { FIELDS(arriveCitys); }
};

// Has the same members as P_GC_MOVE_BACKWARD, so the direction is told by the message type and not
// by a sign or flag.
struct P_GC_MOVE_FORWARD : net::MatchMessage<Packet_GC::GC_MOVE_FORWARD> {
  int32_t fakeStep = 0;
  int32_t step = 0;
  int32_t causeType = 0;
  void fields(auto&& f) { FIELDS(fakeStep, step, causeType); }
};

struct P_GC_MOVE_BACKWARD : net::MatchMessage<Packet_GC::GC_MOVE_BACKWARD> {
  int32_t fakeStep = 0;
  int32_t step = 0;
  int32_t causeType = 0;
  void fields(auto&& f) { FIELDS(fakeStep, step, causeType); }
};

struct P_GC_MOVE_TO_BLOCK : net::MatchMessage<Packet_GC::GC_MOVE_TO_BLOCK> {
  int32_t blockID = 0;
  int32_t causeType = 0;
  bool useTransform = false;
  int64_t causePlayerId = 0;
  void fields(auto&& f) { FIELDS(blockID, causeType, useTransform, causePlayerId); }
};

struct P_GC_GET_BLOCK : net::MatchMessage<Packet_GC::GC_GET_BLOCK> {
  // Starts at -1, as grade does, so a message nobody filled does not read as block 0 with grade 0.
  int32_t blockID = -1;
  int32_t grade = -1;
  void fields(auto&& f) { FIELDS(blockID, grade); }
};

struct P_GC_CHANGE_BLOCK_OWNER : net::MatchMessage<Packet_GC::GC_CHANGE_BLOCK_OWNER> {
  int64_t newOwnerID = -1;
  int32_t blockID = -1;
  int32_t grade = -1;
  int32_t causeType = 0;
  bool useTransform = false;
  void fields(auto&& f) { FIELDS(newOwnerID, blockID, grade, causeType, useTransform); }
};

struct P_GC_CHANGE_BLOCK_GRADE : net::MatchMessage<Packet_GC::GC_CHANGE_BLOCK_GRADE> {
  int32_t blockID = -1;
  int32_t grade = -1;
  int32_t causeType = -1;
  void fields(auto&& f) { FIELDS(blockID, grade, causeType); }
};

struct P_GC_PASS_START : net::MatchMessage<Packet_GC::GC_PASS_START> {
  int32_t blockId = -1;
  // Starts at 1, not 0, so a sender that leaves it alone announces an increase of one.
  int32_t increaseGrade = 1;
  void fields(auto&& f) { FIELDS(blockId, increaseGrade); }
};

struct P_GC_ON_PRISON : net::MatchMessage<Packet_GC::GC_ON_PRISON> {
  int32_t blockId = -1;
  int32_t remainedCount = 0;
  void fields(auto&& f) { FIELDS(blockId, remainedCount); }
};

struct P_GC_SELECT_PRISON_BREAK_WAY : net::MatchMessage<Packet_GC::GC_SELECT_PRISON_BREAK_WAY> {
  int64_t breakCharge = 0;
  int32_t discountValue = 0;
  void fields(auto&& f) { FIELDS(breakCharge, discountValue); }
};

struct P_GC_ON_CROSS_BLOCK : net::MatchMessage<Packet_GC::GC_ON_CROSS_BLOCK> {
  int32_t blockType = 0;
  bool enable = false;
  int64_t value = 0;
  void fields(auto&& f) { FIELDS(blockType, enable, value); }
};
