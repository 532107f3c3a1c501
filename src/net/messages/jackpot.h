// Jackpot tickets.
#pragma once

#include "data/records/jackpot_records.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_REFRESH_JACKPOT_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_JACKPOT_INFO;
  P_CG_REFRESH_JACKPOT_INFO() { type = ID; }
};

struct P_CG_JACKPOT_BUY : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_JACKPOT_BUY;
  P_CG_JACKPOT_BUY() { type = ID; }
};

struct P_CG_JACKPOT_RECEIVE_HISTORY_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_JACKPOT_RECEIVE_HISTORY_REWARD;
  P_CG_JACKPOT_RECEIVE_HISTORY_REWARD() { type = ID; }
  int32_t season = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(season);
  }
};

struct P_GC_REFRESH_JACKPOT_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_JACKPOT_INFO;
  USER_JACKPOT_INFO _info;
  int64_t _accumedVey = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info, _accumedVey);
  }
};

struct P_GC_JACKPOT_BUY : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_JACKPOT_BUY;
  USER_JACKPOT_INFO _info;
  JACKPOT_INFO _jackpot;
  int64_t _accumedVey = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info, _jackpot, _accumedVey);
  }
};

struct P_GC_JACKPOT_RECEIVE_HISTORY_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_JACKPOT_RECEIVE_HISTORY_REWARD;
  int32_t season = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(season);
  }
};
