// The hacking map.
#pragma once

#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_SELECT_HACKING_RESULT : net::Request<Packet_CG::CG_SELECT_HACKING_RESULT> {
  int32_t selectIndex = 0;
  void fields(auto&& f) { FIELDS(selectIndex); }
};

struct P_CG_SELECT_CRACKING_DATA : net::Request<Packet_CG::CG_SELECT_CRACKING_DATA> {
  int32_t selectIndex = 0;
  void fields(auto&& f) { FIELDS(selectIndex); }
};

struct P_CG_USE_CRACKING_DATA : net::Request<Packet_CG::CG_USE_CRACKING_DATA> {};

struct P_GC_UPDATE_HACKING_DATA : net::MatchMessage<Packet_GC::GC_UPDATE_HACKING_DATA> {
  int32_t hackingLevel = 0;
  int32_t targetGauge = 0;
  int32_t curGauge = 0;
  int32_t correctGauge = 0;
  std::array<int32_t, 2> resultId{};
  void fields(auto&& f) { FIELDS(hackingLevel, targetGauge, curGauge, correctGauge, resultId); }
};

struct P_GC_SELECT_CRACKING_DATA : net::MatchMessage<Packet_GC::GC_SELECT_CRACKING_DATA> {
  std::array<int32_t, 6> crackingId{};
  void fields(auto&& f) { FIELDS(crackingId); }
};

struct P_GC_SET_CRACKING_DATA : net::MatchMessage<Packet_GC::GC_SET_CRACKING_DATA> {
  bool byPassStart = false;
  int32_t crackingId = 0;
  void fields(auto&& f) { FIELDS(byPassStart, crackingId); }
};
