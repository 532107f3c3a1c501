// The paper map.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Declares the paper map's choice request and the match messages around it. The request names a
// paper together with a block and a player as targets, and each target starts at 0.
struct P_CG_SELECT_PAPER : net::Request<Packet_CG::CG_SELECT_PAPER> {
  int32_t paperID = 0;
  int32_t targetBlockID = 0;
  int64_t targetPlayerID = 0;
  void fields(auto&& f) { FIELDS(paperID, targetBlockID, targetPlayerID); }
};

struct P_GC_SELECT_PAPER : net::MatchMessage<Packet_GC::GC_SELECT_PAPER> {
  std::array<int32_t, 2> selectPaper{};
  // An int32_t although its name reads like a flag; changing it to bool would change the type the
  // visitor sees.
  int32_t isCurtainCall = 0;
  void fields(auto&& f) { FIELDS(selectPaper, isCurtainCall); }
};

struct P_GC_ACTIVE_PAPER : net::MatchMessage<Packet_GC::GC_ACTIVE_PAPER> {
  int32_t activePaper = 0;
  void fields(auto&& f) { FIELDS(activePaper); }
};

// Has no members of its own, so its packet id is the whole news.
struct P_GC_SELECT_PAPER_CITY : net::MatchMessage<Packet_GC::GC_SELECT_PAPER_CITY> {};

struct P_GC_SELECT_PAPER_CITY_BLOCK : net::MatchMessage<Packet_GC::GC_SELECT_PAPER_CITY_BLOCK> {};

struct P_GC_PAPER_TRIGGER_INFO : net::MatchMessage<Packet_GC::GC_PAPER_TRIGGER_INFO> {
  int32_t remainedCount = 0;
  void fields(auto&& f) { FIELDS(remainedCount); }
};
