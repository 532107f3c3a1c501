// Bets on missions.
#pragma once

#include "data/records/mission_betting.h"
#include "data/records/season_schedules.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_REFRESH_MISSION_BETTING_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_MISSION_BETTING_SCHEDULE;
  P_CG_REFRESH_MISSION_BETTING_SCHEDULE() { type = ID; }
};

struct P_CG_REFRESH_USER_MISSION_BETTING_LIST : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_USER_MISSION_BETTING_LIST;
  P_CG_REFRESH_USER_MISSION_BETTING_LIST() { type = ID; }
};

struct P_CG_MISSION_BETTING_RUN : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_MISSION_BETTING_RUN;
  P_CG_MISSION_BETTING_RUN() { type = ID; }
  int32_t slot = 0;
  int64_t vey = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(slot, vey);
  }
};

struct P_CG_MISSION_BETTING_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_MISSION_BETTING_REWARD;
  P_CG_MISSION_BETTING_REWARD() { type = ID; }
};

struct P_GC_REFRESH_MISSION_BETTING_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_MISSION_BETTING_SCHEDULE;
  MISSION_BETTING_SCHEDULE scheduleInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(scheduleInfo);
  }
};

struct P_GC_MISSION_BETTING_RUN : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_MISSION_BETTING_RUN;
  USER_MISSION_BETTING_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_MISSION_BETTING_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_MISSION_BETTING_REWARD;
  std::array<int64_t, 8> slot{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(slot);
  }
};

struct P_GC_REFRESH_USER_MISSION_BETTING_LIST : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_USER_MISSION_BETTING_LIST;
  std::array<USER_MISSION_BETTING_INFO, 8> info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_MISSION_BETTING_SCHEDULE : PACKET_BASE {
  MATCHING_CARD_SCHEDULE scheduleInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(scheduleInfo);
  }
};
