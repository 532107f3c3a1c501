// Cosmetics.
#pragma once

#include "data/records/pet_records.h"
#include "data/records/user_account.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_DECO_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_DECO_EQUIP_INFO;
  P_CG_DECO_EQUIP_INFO() { type = ID; }
};

struct P_CG_DECO_EQUIP : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_DECO_EQUIP;
  P_CG_DECO_EQUIP() { type = ID; }
  int32_t decoType = 0;
  int64_t decoItemSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(decoType, decoItemSeq);
  }
};

struct P_CG_DECO_MONTHLY_FREE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_DECO_MONTHLY_FREE;
  P_CG_DECO_MONTHLY_FREE() { type = ID; }
  int32_t decoType = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(decoType);
  }
};

struct P_GC_DECO_EQUIP_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_DECO_EQUIP_INFO;
  USER_DECO_EQUIP_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_DECO_MONTHLY_FREE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_DECO_MONTHLY_FREE;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(walletInfo);
  }
};

struct P_GC_DECO_EQUIP : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_DECO_EQUIP;
  USER_DECO_EQUIP_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};
