// The map of colours.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_SELECT_COLORFUL_BLOCK : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_SELECT_COLORFUL_BLOCK;
  P_CG_SELECT_COLORFUL_BLOCK() { type = ID; }
  int32_t blockID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(blockID);
  }
};

struct P_CG_SELECT_COLORFUL_BLOCK_ONOFF : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_SELECT_COLORFUL_BLOCK_ONOFF;
  P_CG_SELECT_COLORFUL_BLOCK_ONOFF() { type = ID; }
  int32_t selectOption = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(selectOption);
  }
};

struct P_GC_SELECT_COLORFUL_BLOCK_ONOFF : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_SELECT_COLORFUL_BLOCK_ONOFF;
};

struct P_GC_SELECT_COLORFUL_BLOCK : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_SELECT_COLORFUL_BLOCK;
};
