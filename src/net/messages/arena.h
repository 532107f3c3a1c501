// The match-up arena.
#pragma once

#include "data/records/mode_presets.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_MATCHUP_ARENA_EQUIP_INFO : net::Question<Packet_CG::CG_MATCHUP_ARENA_EQUIP_INFO> {};

struct P_CG_MATCHUP_ARENA_EQUIP : net::Report<Packet_CG::CG_MATCHUP_ARENA_EQUIP> {
  USER_MATCHUP_ARENA_EQUIP_INFO _info;
  void fields(auto&& f) { FIELDS(_info); }
};

struct P_CG_MATCHUP_ARENA_GIVEUP : net::Request<Packet_CG::CG_MATCHUP_ARENA_GIVEUP> {};

struct P_GC_MATCHUP_ARENA_EQUIP : net::Message<Packet_GC::GC_MATCHUP_ARENA_EQUIP> {
  USER_MATCHUP_ARENA_EQUIP_INFO _info;
  void fields(auto&& f) { FIELDS(_info); }
};

struct P_GC_MATCHUP_ARENA_EQUIP_INFO : net::Message<Packet_GC::GC_MATCHUP_ARENA_EQUIP_INFO> {
  USER_MATCHUP_ARENA_EQUIP_INFO _info;
  void fields(auto&& f) { FIELDS(_info); }
};

struct P_GC_MATCHUP_ARENA_GIVEUP : net::Message<Packet_GC::GC_MATCHUP_ARENA_GIVEUP> {
  int32_t result = 0;
  void fields(auto&& f) { FIELDS(result); }
};
