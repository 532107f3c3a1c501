// The paper map.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_SELECT_PAPER : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_SELECT_PAPER;
  P_CG_SELECT_PAPER() { type = ID; }
  int32_t paperID = 0;
  int32_t targetBlockID = 0;
  int64_t targetPlayerID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(paperID, targetBlockID, targetPlayerID);
  }
};

struct P_GC_SELECT_PAPER : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_SELECT_PAPER;
  std::array<int32_t, 2> selectPaper{};
  int32_t isCurtainCall = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(selectPaper, isCurtainCall);
  }
};

struct P_GC_ACTIVE_PAPER : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_ACTIVE_PAPER;
  int32_t activePaper = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(activePaper);
  }
};

struct P_GC_SELECT_PAPER_CITY : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_SELECT_PAPER_CITY;
};

struct P_GC_SELECT_PAPER_CITY_BLOCK : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_SELECT_PAPER_CITY_BLOCK;
};

struct P_GC_PAPER_TRIGGER_INFO : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_PAPER_TRIGGER_INFO;
  int32_t remainedCount = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(remainedCount);
  }
};
