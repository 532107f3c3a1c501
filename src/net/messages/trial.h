// Trials.
#pragma once

#include "data/records/define.h"
#include "data/records/mode_records.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_REFRESH_TRIAL_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_TRIAL_SCHEDULE;
  P_CG_REFRESH_TRIAL_SCHEDULE() { type = ID; }
};

struct P_CG_USER_TRIAL_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USER_TRIAL_INFO;
  P_CG_USER_TRIAL_INFO() { type = ID; }
};

struct P_CG_TRIAL_BASE : PACKET_BASE {
  P_CG_TRIAL_BASE() { type = ID; }
  int32_t value = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(value);
  }
};

struct P_CG_TRIAL_PRESET_CHANGE : P_CG_TRIAL_BASE {
  static constexpr int ID = Packet_CG::CG_TRIAL_PRESET_CHANGE;
  P_CG_TRIAL_PRESET_CHANGE() { type = ID; }
};

struct P_CG_TRIAL_RESET : P_CG_TRIAL_BASE {
  static constexpr int ID = Packet_CG::CG_TRIAL_RESET;
  P_CG_TRIAL_RESET() { type = ID; }
};

struct P_CG_TRIAL_MATCH : P_CG_TRIAL_BASE {
  static constexpr int ID = Packet_CG::CG_TRIAL_MATCH;
  P_CG_TRIAL_MATCH() { type = ID; }
};

struct P_GC_TRIAL_PRESET_CHANGE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_TRIAL_PRESET_CHANGE;
  USER_TRIAL_INFO userInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userInfo);
  }
};

struct P_GC_TRIAL_RESET : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_TRIAL_RESET;
  USER_TRIAL_INFO userInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userInfo);
  }
};

struct P_GC_REFRESH_TRIAL_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_TRIAL_SCHEDULE;
  Define::TRIAL_SCHEDULE schedule;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(schedule);
  }
};

struct P_GC_USER_TRIAL_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USER_TRIAL_INFO;
  USER_TRIAL_INFO userInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userInfo);
  }
};
