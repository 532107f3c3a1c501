// The western map.
#pragma once

#include "data/records/theme_map_records.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Declares the western map's messages: a request for a special block and match messages about
// marks, weapons and that block. The request and its P_GC_ namesake share blockType, but only the
// request adds an id.
struct P_CG_WESTERN_SPECIAL_BLOCK : net::Request<Packet_CG::CG_WESTERN_SPECIAL_BLOCK> {
  int32_t blockType = 0;
  int32_t id = 0;
  void fields(auto&& f) { FIELDS(blockType, id); }
};

struct P_GC_UPDATE_WESTERN_INFO : net::MatchMessage<Packet_GC::GC_UPDATE_WESTERN_INFO> {
  // Five marks go with a single weapon record in each update.
  std::array<WESTERN_MARK_INFO, 5> markInfos;
  WESTERN_WEAPON_INFO weaponInfo;
  void fields(auto&& f) { FIELDS(markInfos, weaponInfo); }
};

struct P_GC_SPWAN_WESTERN_WEAPON : net::MatchMessage<Packet_GC::GC_SPWAN_WESTERN_WEAPON> {
  // Uses another record type than weaponInfo in P_GC_UPDATE_WESTERN_INFO, despite the shared name.
  std::array<WESTERN_SWPAN_WEAPON_INFO, 4> weaponInfo;
  void fields(auto&& f) { FIELDS(weaponInfo); }
};

struct P_GC_WESTERN_SPECIAL_BLOCK : net::MatchMessage<Packet_GC::GC_WESTERN_SPECIAL_BLOCK> {
  int32_t blockType = 0;
  void fields(auto&& f) { FIELDS(blockType); }
};
