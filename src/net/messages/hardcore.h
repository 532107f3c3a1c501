// The hardcore mode.
#pragma once

#include "data/records/mail_records.h"
#include "data/records/mode_presets.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_HARDCORE_EQUIP : net::Claim<Packet_CG::CG_HARDCORE_EQUIP> {
  USER_HARDCORE_EQUIP_INFO hardcoreEquip;
  void fields(auto&& f) { FIELDS(hardcoreEquip); }
};

struct P_CG_USER_HARDCORE_INFO : net::Question<Packet_CG::CG_USER_HARDCORE_INFO> {};

struct P_CG_USER_HARDCORE_EQUIP_INFO : net::Question<Packet_CG::CG_USER_HARDCORE_EQUIP_INFO> {};

struct P_CG_HARDCORE_ACTIVE : net::Request<Packet_CG::CG_HARDCORE_ACTIVE> {};

struct P_CG_HARDCORE_REWARD : net::Claim<Packet_CG::CG_HARDCORE_REWARD> {};

struct P_CG_HARDCORE_ITEM_OPEN : net::Request<Packet_CG::CG_HARDCORE_ITEM_OPEN> {
  int32_t itemType = 0;
  int32_t itemValue = 0;
  void fields(auto&& f) { FIELDS(itemType, itemValue); }
};

struct P_CG_HARDCORE_ENCHANT : net::Request<Packet_CG::CG_HARDCORE_ENCHANT> {
  int32_t itemType = 0;
  int32_t slot = 0;
  void fields(auto&& f) { FIELDS(itemType, slot); }
};

struct P_GC_USER_HARDCORE_INFO : net::Message<Packet_GC::GC_USER_HARDCORE_INFO> {
  USER_HARDCORE_INFO userInfo;
  void fields(auto&& f) { FIELDS(userInfo); }
};

struct P_GC_USER_HARDCORE_EQUIP_INFO : net::Message<Packet_GC::GC_USER_HARDCORE_EQUIP_INFO> {
  USER_HARDCORE_EQUIP_INFO userEquipInfo;
  void fields(auto&& f) { FIELDS(userEquipInfo); }
};

struct P_GC_HARDCORE_ACTIVE : net::Message<Packet_GC::GC_HARDCORE_ACTIVE> {
  bool isActive = false;
  USER_ITEM_OTHER userItemInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(isActive, userItemInfo, walletInfo); }
};

struct P_GC_HARDCORE_ENCHANT : net::Message<Packet_GC::GC_HARDCORE_ENCHANT> {
  USER_HARDCORE_INFO userInfo;
  void fields(auto&& f) { FIELDS(userInfo); }
};

struct P_GC_HARDCORE_ITEM_OPEN : net::Message<Packet_GC::GC_HARDCORE_ITEM_OPEN> {
  USER_HARDCORE_INFO userInfo;
  void fields(auto&& f) { FIELDS(userInfo); }
};

struct P_GC_HARDCORE_EQUIP : net::Message<Packet_GC::GC_HARDCORE_EQUIP, P_GC_USER_HARDCORE_EQUIP_INFO> {};

struct P_GC_HARDCORE_REWARD : net::Message<Packet_GC::GC_HARDCORE_REWARD> {
  int32_t success = 0;
  int32_t season = 0;
  int32_t seasonStartTime = 0;
  int32_t round = 0;
  int64_t rank = 0;
  int64_t score = 0;
  int64_t peopleCount = 0;
  USER_HARDCORE_INFO userInfo;
  std::array<USER_MAIL_INFO, 5> userMailInfo;
  void fields(auto&& f) {
    FIELDS(success, season, seasonStartTime, round, rank, score, peopleCount, userInfo, userMailInfo);
  }
};
