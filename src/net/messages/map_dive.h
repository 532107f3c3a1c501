// The diving map and its rest areas.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_DIVE_SKILL_WAVE_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_DIVE_SKILL_WAVE_INFO;
  P_CG_DIVE_SKILL_WAVE_INFO() { type = ID; }
};

struct P_CG_USE_REST_AREA_ITEM : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USE_REST_AREA_ITEM;
  P_CG_USE_REST_AREA_ITEM() { type = ID; }
  int32_t restAreaItemType = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(restAreaItemType);
  }
};

struct P_GC_DIVING_ZONE_INFO : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_DIVING_ZONE_INFO;
  std::array<int32_t, 16> divingZone{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(divingZone);
  }
};

struct P_GC_DIVE_SKILL_WAVE_INFO : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_DIVE_SKILL_WAVE_INFO;
  int32_t skillWaveCount = 0;
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(skillWaveCount);
  }
};

struct P_GC_GET_REST_AREA_ITEM : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_GET_REST_AREA_ITEM;
  std::array<int32_t, 4> restAreaItemType{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(restAreaItemType);
  }
};

struct P_GC_USE_REST_AREA_ITEM : PACKET_GAME_BASE {
  static constexpr int ID = Packet_GC::GC_USE_REST_AREA_ITEM;
  int32_t useRestAreaItemType = 0;
  std::array<int32_t, 4> restAreaItemType{};
  void fields(auto&& f) {
    PACKET_GAME_BASE::fields(f);
    FIELDS(useRestAreaItemType, restAreaItemType);
  }
};
