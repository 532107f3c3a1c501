// The diving map and its rest areas.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_DIVE_SKILL_WAVE_INFO : net::Request<Packet_CG::CG_DIVE_SKILL_WAVE_INFO> {};

struct P_CG_USE_REST_AREA_ITEM : net::Request<Packet_CG::CG_USE_REST_AREA_ITEM> {
  int32_t restAreaItemType = 0;
  void fields(auto&& f) { FIELDS(restAreaItemType); }
};

struct P_GC_DIVING_ZONE_INFO : net::MatchMessage<Packet_GC::GC_DIVING_ZONE_INFO> {
  std::array<int32_t, 16> divingZone{};
  void fields(auto&& f) { FIELDS(divingZone); }
};

struct P_GC_DIVE_SKILL_WAVE_INFO : net::MatchMessage<Packet_GC::GC_DIVE_SKILL_WAVE_INFO> {
  int32_t skillWaveCount = 0;
  void fields(auto&& f) { FIELDS(skillWaveCount); }
};

struct P_GC_GET_REST_AREA_ITEM : net::MatchMessage<Packet_GC::GC_GET_REST_AREA_ITEM> {
  std::array<int32_t, 4> restAreaItemType{};
  void fields(auto&& f) { FIELDS(restAreaItemType); }
};

struct P_GC_USE_REST_AREA_ITEM : net::MatchMessage<Packet_GC::GC_USE_REST_AREA_ITEM> {
  int32_t useRestAreaItemType = 0;
  std::array<int32_t, 4> restAreaItemType{};
  void fields(auto&& f) { FIELDS(useRestAreaItemType, restAreaItemType); }
};
