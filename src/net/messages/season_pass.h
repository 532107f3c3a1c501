// The season pass.
#pragma once

#include "data/records/item_base.h"
#include "data/records/membership_records.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_REFRESH_DUELIST_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_DUELIST_SCHEDULE;
  P_CG_REFRESH_DUELIST_SCHEDULE() { type = ID; }
};

struct P_CG_REFRESH_DUELIST_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_DUELIST_INFO;
  P_CG_REFRESH_DUELIST_INFO() { type = ID; }
};

struct P_CG_REWARD_DUELIST : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REWARD_DUELIST;
  P_CG_REWARD_DUELIST() { type = ID; }
  int32_t id = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(id);
  }
};

struct P_CG_LEVELUP_DUELIST : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_LEVELUP_DUELIST;
  P_CG_LEVELUP_DUELIST() { type = ID; }
};

struct P_GC_USE_DUELIST_FREE_TICKET_CHARACTER : PACKET_BASE {};

struct P_GC_USE_DUELIST_FREE_TICKET_SKILLCARD : PACKET_BASE {};

struct P_GC_USE_DUELIST_FREE_TICKET_GOODS : PACKET_BASE {};

struct P_GC_REFRESH_DUELIST_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_DUELIST_SCHEDULE;
  int64_t endTime = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(endTime);
  }
};

struct P_GC_REFRESH_DUELIST_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_DUELIST_INFO;
  USER_DUELIST_INFO userDuelistInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userDuelistInfo);
  }
};

struct P_GC_REWARD_DUELIST : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REWARD_DUELIST;
  ITEM_BASE rewardItem;
  USER_DUELIST_INFO userDuelistInfo;
  int32_t id = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(rewardItem, userDuelistInfo, id);
  }
};

struct P_GC_LEVELUP_DUELIST : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_LEVELUP_DUELIST;
  USER_DUELIST_INFO userDuelistInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userDuelistInfo);
  }
};
