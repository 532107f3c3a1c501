// Imprints on cards and equipment.
#pragma once

#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_IMPRINT_BASE : PACKET_BASE {
  int64_t userItemSeq = 0;
  int64_t userItemMaterialSeq = 0;
  int32_t userItemMaterialCount = 0;
  int64_t userItemAssistanceSeq = 0;
  int32_t userItemAssistanceCount = 0;
  bool useMembership = false;
  void fields(auto&& f) {
    FIELDS(userItemSeq, userItemMaterialSeq, userItemMaterialCount, userItemAssistanceSeq,
           userItemAssistanceCount, useMembership);
  }
};

struct P_CG_IMPRINT_SKILLCARD : net::Request<Packet_CG::CG_IMPRINT_SKILLCARD, P_CG_IMPRINT_BASE> {};

struct P_CG_IMPRINT_GOODS : net::Request<Packet_CG::CG_IMPRINT_GOODS, P_CG_IMPRINT_BASE> {};

struct P_CG_IMPRINT_SKILLCARD_ENCHANT
    : net::Request<Packet_CG::CG_IMPRINT_SKILLCARD_ENCHANT, P_CG_IMPRINT_BASE> {};

struct P_CG_IMPRINT_GOODS_ENCHANT : net::Request<Packet_CG::CG_IMPRINT_GOODS_ENCHANT, P_CG_IMPRINT_BASE> {};

struct P_CG_IMPRINT_MATERIAL_SELL : net::Request<Packet_CG::CG_IMPRINT_MATERIAL_SELL> {
  std::array<int64_t, 10> seq{};
  std::array<int64_t, 10> value{};
  void fields(auto&& f) { FIELDS(seq, value); }
};

struct P_CG_IMPRINT_SKILLCARD_RECALL : net::Request<Packet_CG::CG_IMPRINT_SKILLCARD_RECALL> {
  int64_t skillCardSeq = 0;
  void fields(auto&& f) { FIELDS(skillCardSeq); }
};

struct P_CG_IMPRINT_GOODS_RECALL : net::Request<Packet_CG::CG_IMPRINT_GOODS_RECALL> {
  int64_t goodSeq = 0;
  void fields(auto&& f) { FIELDS(goodSeq); }
};

struct P_GC_IMPRINT_BASE : net::Message<0> {
  struct EResult {
    enum Type : int32_t { Fail = 0, Success = 1 };
  };
  struct EState {
    enum Type : int32_t { Imprint = 0, ReImprint = 1 };
  };
  int64_t userItemSeq = 0;
  int32_t imprintID = 0;
  int32_t imprintLevel = 0;
  int64_t userItemMaterialSeq = 0;
  int64_t userItemMaterialCount = 0;
  int64_t userItemAssistanceSeq = 0;
  int64_t userItemAssistanceCount = 0;
  int64_t returnUserItemAssistanceSeq = 0;
  int64_t returnUserItemAssistanceCount = 0;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    FIELDS(userItemSeq, imprintID, imprintLevel, userItemMaterialSeq, userItemMaterialCount,
           userItemAssistanceSeq, userItemAssistanceCount, returnUserItemAssistanceSeq,
           returnUserItemAssistanceCount, walletInfo);
  }

  // The reply tells only the imprint that the item has now. What has happened follows from the one before.
  EState::Type GetState(int32_t previousID) const {
    return previousID > 0 ? EState::ReImprint : EState::Imprint;
  }
  EResult::Type GetResult(int32_t previousID) const {
    return imprintID != previousID && (previousID > 0 || imprintID > 0) ? EResult::Success : EResult::Fail;
  }
};

struct P_GC_IMPRINT_SKILLCARD : net::Message<Packet_GC::GC_IMPRINT_SKILLCARD, P_GC_IMPRINT_BASE> {};

struct P_GC_IMPRINT_ENCHANT_BASE : P_GC_IMPRINT_BASE {
  EResult::Type GetResult(int32_t previousLevel) const {
    return imprintLevel != previousLevel ? EResult::Success : EResult::Fail;
  }
};

struct P_GC_IMPRINT_SKILLCARD_ENCHANT
    : net::Message<Packet_GC::GC_IMPRINT_SKILLCARD_ENCHANT, P_GC_IMPRINT_ENCHANT_BASE> {};

struct P_GC_IMPRINT_GOODS : net::Message<Packet_GC::GC_IMPRINT_GOODS, P_GC_IMPRINT_BASE> {};

struct P_GC_IMPRINT_GOODS_ENCHANT
    : net::Message<Packet_GC::GC_IMPRINT_GOODS_ENCHANT, P_GC_IMPRINT_ENCHANT_BASE> {};

struct P_GC_IMPRINT_MATERIAL_SELL : net::Message<Packet_GC::GC_IMPRINT_MATERIAL_SELL> {
  std::array<int64_t, 10> seq{};
  std::array<int64_t, 10> value{};
  int64_t resultCount = 0;
  void fields(auto&& f) { FIELDS(seq, value, resultCount); }
};

struct P_GC_IMPRINT_SKILLCARD_RECALL : net::Message<Packet_GC::GC_IMPRINT_SKILLCARD_RECALL> {
  USER_ITEM_SKILL userItemInfo;
  USER_ITEM_OTHER userItemMaterial;
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(userItemInfo, userItemMaterial, walletInfo); }
};

struct P_GC_IMPRINT_GOODS_RECALL : net::Message<Packet_GC::GC_IMPRINT_GOODS_RECALL> {
  USER_ITEM_GOODS userItemInfo;
  USER_ITEM_OTHER userItemMaterial;
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(userItemInfo, userItemMaterial, walletInfo); }
};
