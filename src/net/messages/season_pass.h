// The season pass.
#pragma once

#include "data/records/item_base.h"
#include "data/records/membership_records.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_REFRESH_DUELIST_SCHEDULE : net::Question<Packet_CG::CG_REFRESH_DUELIST_SCHEDULE> {};

struct P_CG_REFRESH_DUELIST_INFO : net::Question<Packet_CG::CG_REFRESH_DUELIST_INFO> {};

struct P_CG_REWARD_DUELIST : net::Claim<Packet_CG::CG_REWARD_DUELIST> {
  int32_t id = 0;
  void fields(auto&& f) { FIELDS(id); }
};

struct P_CG_LEVELUP_DUELIST : net::Request<Packet_CG::CG_LEVELUP_DUELIST> {};

struct P_GC_USE_DUELIST_FREE_TICKET_CHARACTER : PACKET_BASE {};

struct P_GC_USE_DUELIST_FREE_TICKET_SKILLCARD : PACKET_BASE {};

struct P_GC_USE_DUELIST_FREE_TICKET_GOODS : PACKET_BASE {};

struct P_GC_REFRESH_DUELIST_SCHEDULE : net::Message<Packet_GC::GC_REFRESH_DUELIST_SCHEDULE> {
  int64_t endTime = 0;
  void fields(auto&& f) { FIELDS(endTime); }
};

struct P_GC_REFRESH_DUELIST_INFO : net::Message<Packet_GC::GC_REFRESH_DUELIST_INFO> {
  USER_DUELIST_INFO userDuelistInfo;
  void fields(auto&& f) { FIELDS(userDuelistInfo); }
};

struct P_GC_REWARD_DUELIST : net::Message<Packet_GC::GC_REWARD_DUELIST> {
  ITEM_BASE rewardItem;
  USER_DUELIST_INFO userDuelistInfo;
  int32_t id = 0;
  void fields(auto&& f) { FIELDS(rewardItem, userDuelistInfo, id); }
};

struct P_GC_LEVELUP_DUELIST : net::Message<Packet_GC::GC_LEVELUP_DUELIST> {
  USER_DUELIST_INFO userDuelistInfo;
  void fields(auto&& f) { FIELDS(userDuelistInfo); }
};
