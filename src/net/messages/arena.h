// The match-up arena.
#pragma once

#include "data/records/mode_presets.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_MATCHUP_ARENA_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_MATCHUP_ARENA_EQUIP_INFO;
  P_CG_MATCHUP_ARENA_EQUIP_INFO() { type = ID; }
};

struct P_CG_MATCHUP_ARENA_EQUIP : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_MATCHUP_ARENA_EQUIP;
  P_CG_MATCHUP_ARENA_EQUIP() { type = ID; }
  USER_MATCHUP_ARENA_EQUIP_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info);
  }
};

struct P_CG_MATCHUP_ARENA_GIVEUP : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_MATCHUP_ARENA_GIVEUP;
  P_CG_MATCHUP_ARENA_GIVEUP() { type = ID; }
};

struct P_GC_MATCHUP_ARENA_EQUIP : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_MATCHUP_ARENA_EQUIP;
  USER_MATCHUP_ARENA_EQUIP_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info);
  }
};

struct P_GC_MATCHUP_ARENA_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_MATCHUP_ARENA_EQUIP_INFO;
  USER_MATCHUP_ARENA_EQUIP_INFO _info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_info);
  }
};

struct P_GC_MATCHUP_ARENA_GIVEUP : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_MATCHUP_ARENA_GIVEUP;
  int32_t result = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(result);
  }
};
