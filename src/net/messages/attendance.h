// Attendance: stamps, and rewards for staying connected.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/user_account.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_USER_CONNECT_KEEP_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USER_CONNECT_KEEP_REWARD;
  P_CG_USER_CONNECT_KEEP_REWARD() { type = ID; }
};

struct P_CG_USER_CONNECT_KEEP_REWARD_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USER_CONNECT_KEEP_REWARD_INFO;
  P_CG_USER_CONNECT_KEEP_REWARD_INFO() { type = ID; }
};

struct P_CG_USE_WEEK_STAMP : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USE_WEEK_STAMP;
  P_CG_USE_WEEK_STAMP() { type = ID; }
};

struct P_CG_USE_MONTH_STAMP_ATTEND_BONUS : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USE_MONTH_STAMP_ATTEND_BONUS;
  P_CG_USE_MONTH_STAMP_ATTEND_BONUS() { type = ID; }
};

struct P_CG_MONTH_STAMP_ATTEND_BONUS_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_MONTH_STAMP_ATTEND_BONUS_INFO;
  P_CG_MONTH_STAMP_ATTEND_BONUS_INFO() { type = ID; }
};

struct P_CG_REFRESH_STAMP_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_STAMP_INFO;
  P_CG_REFRESH_STAMP_INFO() { type = ID; }
};

struct P_CG_USE_DAILY_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USE_DAILY_REWARD;
  P_CG_USE_DAILY_REWARD() { type = ID; }
};

struct P_GC_USER_CONNECT_KEEP_REWARD_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USER_CONNECT_KEEP_REWARD_INFO;
  USER_CONNECT_KEEP_REWARD info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_USER_CONNECT_KEEP_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USER_CONNECT_KEEP_REWARD;
  USER_CONNECT_KEEP_REWARD info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_USE_WEEK_STAMP : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USE_WEEK_STAMP;
  USER_WEEK_STAMP_INFO info;
  USER_MONTH_STAMP_ATTEND_BONUS monthAttendBonusInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info, monthAttendBonusInfo);
  }
};

struct P_GC_USE_MONTH_STAMP_ATTEND_BONUS : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USE_MONTH_STAMP_ATTEND_BONUS;
  USER_MONTH_STAMP_ATTEND_BONUS info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_MONTH_STAMP_ATTEND_BONUS_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_MONTH_STAMP_ATTEND_BONUS_INFO;
  USER_MONTH_STAMP_ATTEND_BONUS info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_REFRESH_STAMP_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_STAMP_INFO;
  USER_STAMP_INFO userStampInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userStampInfo);
  }
};

struct P_GC_USE_DAILY_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USE_DAILY_REWARD;
  USER_CHARGE_INFO chargeInfo;
  USER_PRIVILEGE_INFO privilegeInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(chargeInfo, privilegeInfo);
  }
};
