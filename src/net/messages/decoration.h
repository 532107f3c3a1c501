// Cosmetics.
#pragma once

#include "data/records/pet_records.h"
#include "data/records/user_account.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_DECO_EQUIP_INFO : net::Question<Packet_CG::CG_DECO_EQUIP_INFO> {};

struct P_CG_DECO_EQUIP : net::Claim<Packet_CG::CG_DECO_EQUIP> {
  int32_t decoType = 0;
  int64_t decoItemSeq = 0;
  void fields(auto&& f) { FIELDS(decoType, decoItemSeq); }
};

struct P_CG_DECO_MONTHLY_FREE : net::Request<Packet_CG::CG_DECO_MONTHLY_FREE> {
  int32_t decoType = 0;
  void fields(auto&& f) { FIELDS(decoType); }
};

struct P_GC_DECO_EQUIP_INFO : net::Message<Packet_GC::GC_DECO_EQUIP_INFO> {
  USER_DECO_EQUIP_INFO info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_GC_DECO_MONTHLY_FREE : net::Message<Packet_GC::GC_DECO_MONTHLY_FREE> {
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(walletInfo); }
};

struct P_GC_DECO_EQUIP : net::Message<Packet_GC::GC_DECO_EQUIP> {
  USER_DECO_EQUIP_INFO info;
  void fields(auto&& f) { FIELDS(info); }
};
