// Trials.
#pragma once

#include "data/records/define.h"
#include "data/records/mode_records.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Asks for the trial schedule and the user's trial state, and requests a preset change, a reset or
// a match. The three requests share one body, while the answers bring either the schedule or a
// whole USER_TRIAL_INFO, which can replace the state held before.
struct P_CG_REFRESH_TRIAL_SCHEDULE : net::Question<Packet_CG::CG_REFRESH_TRIAL_SCHEDULE> {};

struct P_CG_USER_TRIAL_INFO : net::Question<Packet_CG::CG_USER_TRIAL_INFO> {};

// Has no packet id of its own. The requests below pass it to net::Request as their base, so a
// field added here enters all three.
struct P_CG_TRIAL_BASE : PACKET_BASE {
  int32_t value = 0;
  void fields(auto&& f) { FIELDS(value); }
};

struct P_CG_TRIAL_PRESET_CHANGE : net::Request<Packet_CG::CG_TRIAL_PRESET_CHANGE, P_CG_TRIAL_BASE> {};

struct P_CG_TRIAL_RESET : net::Request<Packet_CG::CG_TRIAL_RESET, P_CG_TRIAL_BASE> {};

struct P_CG_TRIAL_MATCH : net::Request<Packet_CG::CG_TRIAL_MATCH, P_CG_TRIAL_BASE> {};

struct P_GC_TRIAL_PRESET_CHANGE : net::Message<Packet_GC::GC_TRIAL_PRESET_CHANGE> {
  USER_TRIAL_INFO userInfo;
  void fields(auto&& f) { FIELDS(userInfo); }
};

struct P_GC_TRIAL_RESET : net::Message<Packet_GC::GC_TRIAL_RESET> {
  USER_TRIAL_INFO userInfo;
  void fields(auto&& f) { FIELDS(userInfo); }
};

struct P_GC_REFRESH_TRIAL_SCHEDULE : net::Message<Packet_GC::GC_REFRESH_TRIAL_SCHEDULE> {
  Define::TRIAL_SCHEDULE schedule;
  void fields(auto&& f) { FIELDS(schedule); }
};

struct P_GC_USER_TRIAL_INFO : net::Message<Packet_GC::GC_USER_TRIAL_INFO> {
  USER_TRIAL_INFO userInfo;
  void fields(auto&& f) { FIELDS(userInfo); }
};
