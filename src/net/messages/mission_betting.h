// Bets on missions.
#pragma once

#include "data/records/mission_betting.h"
#include "data/records/season_schedules.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_REFRESH_MISSION_BETTING_SCHEDULE : net::Question<Packet_CG::CG_REFRESH_MISSION_BETTING_SCHEDULE> {
};

struct P_CG_REFRESH_USER_MISSION_BETTING_LIST
    : net::Question<Packet_CG::CG_REFRESH_USER_MISSION_BETTING_LIST> {};

struct P_CG_MISSION_BETTING_RUN : net::Request<Packet_CG::CG_MISSION_BETTING_RUN> {
  int32_t slot = 0;
  int64_t vey = 0;
  void fields(auto&& f) { FIELDS(slot, vey); }
};

struct P_CG_MISSION_BETTING_REWARD : net::Claim<Packet_CG::CG_MISSION_BETTING_REWARD> {};

struct P_GC_REFRESH_MISSION_BETTING_SCHEDULE : net::Message<Packet_GC::GC_REFRESH_MISSION_BETTING_SCHEDULE> {
  MISSION_BETTING_SCHEDULE scheduleInfo;
  void fields(auto&& f) { FIELDS(scheduleInfo); }
};

struct P_GC_MISSION_BETTING_RUN : net::Message<Packet_GC::GC_MISSION_BETTING_RUN> {
  USER_MISSION_BETTING_INFO info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_GC_MISSION_BETTING_REWARD : net::Message<Packet_GC::GC_MISSION_BETTING_REWARD> {
  std::array<int64_t, 8> slot{};
  void fields(auto&& f) { FIELDS(slot); }
};

struct P_GC_REFRESH_USER_MISSION_BETTING_LIST
    : net::Message<Packet_GC::GC_REFRESH_USER_MISSION_BETTING_LIST> {
  std::array<USER_MISSION_BETTING_INFO, 8> info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_GC_MISSION_BETTING_SCHEDULE : PACKET_BASE {
  MATCHING_CARD_SCHEDULE scheduleInfo;
  void fields(auto&& f) { FIELDS(scheduleInfo); }
};
