// Attendance: stamps, and rewards for staying connected.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/user_account.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_USER_CONNECT_KEEP_REWARD : net::Claim<Packet_CG::CG_USER_CONNECT_KEEP_REWARD> {};

struct P_CG_USER_CONNECT_KEEP_REWARD_INFO : net::Question<Packet_CG::CG_USER_CONNECT_KEEP_REWARD_INFO> {};

struct P_CG_USE_WEEK_STAMP : net::Request<Packet_CG::CG_USE_WEEK_STAMP> {};

struct P_CG_USE_MONTH_STAMP_ATTEND_BONUS : net::Request<Packet_CG::CG_USE_MONTH_STAMP_ATTEND_BONUS> {};

struct P_CG_MONTH_STAMP_ATTEND_BONUS_INFO : net::Question<Packet_CG::CG_MONTH_STAMP_ATTEND_BONUS_INFO> {};

struct P_CG_REFRESH_STAMP_INFO : net::Question<Packet_CG::CG_REFRESH_STAMP_INFO> {};

struct P_CG_USE_DAILY_REWARD : net::Claim<Packet_CG::CG_USE_DAILY_REWARD> {};

struct P_GC_USER_CONNECT_KEEP_REWARD_INFO : net::Message<Packet_GC::GC_USER_CONNECT_KEEP_REWARD_INFO> {
  USER_CONNECT_KEEP_REWARD info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_GC_USER_CONNECT_KEEP_REWARD : net::Message<Packet_GC::GC_USER_CONNECT_KEEP_REWARD> {
  USER_CONNECT_KEEP_REWARD info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_GC_USE_WEEK_STAMP : net::Message<Packet_GC::GC_USE_WEEK_STAMP> {
  USER_WEEK_STAMP_INFO info;
  USER_MONTH_STAMP_ATTEND_BONUS monthAttendBonusInfo;
  void fields(auto&& f) { FIELDS(info, monthAttendBonusInfo); }
};

struct P_GC_USE_MONTH_STAMP_ATTEND_BONUS : net::Message<Packet_GC::GC_USE_MONTH_STAMP_ATTEND_BONUS> {
  USER_MONTH_STAMP_ATTEND_BONUS info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_GC_MONTH_STAMP_ATTEND_BONUS_INFO : net::Message<Packet_GC::GC_MONTH_STAMP_ATTEND_BONUS_INFO> {
  USER_MONTH_STAMP_ATTEND_BONUS info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_GC_REFRESH_STAMP_INFO : net::Message<Packet_GC::GC_REFRESH_STAMP_INFO> {
  USER_STAMP_INFO userStampInfo;
  void fields(auto&& f) { FIELDS(userStampInfo); }
};

struct P_GC_USE_DAILY_REWARD : net::Message<Packet_GC::GC_USE_DAILY_REWARD> {
  USER_CHARGE_INFO chargeInfo;
  USER_PRIVILEGE_INFO privilegeInfo;
  void fields(auto&& f) { FIELDS(chargeInfo, privilegeInfo); }
};
