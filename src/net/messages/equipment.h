// Improving and selling equipment.
#pragma once

#include "data/records/user_account.h"
#include "data/records/user_equip.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_TRANSCEND_GOODS : net::Request<Packet_CG::CG_TRANSCEND_GOODS> {
  int64_t userItemSeq = 0;
  bool advanceEnchant = false;
  std::array<int64_t, 20> seq_list{};
  bool useMembership = false;
  void fields(auto&& f) { FIELDS(userItemSeq, advanceEnchant, seq_list, useMembership); }
};

struct P_CG_TRANSCEND_ABILITY_CHANGE_GOODS : net::Request<Packet_CG::CG_TRANSCEND_ABILITY_CHANGE_GOODS> {
  int64_t userItemSeq = 0;
  int32_t itemType = 0;
  int32_t itemInfoID = 0;
  void fields(auto&& f) { FIELDS(userItemSeq, itemType, itemInfoID); }
};

struct P_CG_ENCHANT_GOODS : net::Request<Packet_CG::CG_ENCHANT_GOODS> {
  int64_t userItemSeq = 0;
  std::array<int64_t, 20> seq_list{};
  void fields(auto&& f) { FIELDS(userItemSeq, seq_list); }
};

struct P_CG_SMELT_GOODS : net::Request<Packet_CG::CG_SMELT_GOODS> {
  int64_t userItemSeq = 0;
  int64_t userItemSeq_fixed = 0;
  int32_t enchantType = 0;
  int32_t ticketID = 0;
  void fields(auto&& f) { FIELDS(userItemSeq, userItemSeq_fixed, enchantType, ticketID); }
};

struct P_CG_RESELL_GOODS : net::Request<Packet_CG::CG_RESELL_GOODS> {
  std::array<int64_t, 10> userItemSeq{};
  void fields(auto&& f) { FIELDS(userItemSeq); }
};

struct P_CG_BUY_SLOT_GOODS : net::Request<Packet_CG::CG_BUY_SLOT_GOODS> {};

struct P_GC_TRANSCEND_GOODS : net::Message<Packet_GC::GC_TRANSCEND_GOODS> {
  USER_ITEM_GOODS userItemInfo;
  std::array<int64_t, 20> seq_list{};
  WALLET_INFO walletInfo;
  bool success = false;
  bool advanceEnchant = false;
  int32_t beforeGrade = 0;
  USER_ITEM_OTHER userItemMasteryInfo;
  void fields(auto&& f) {
    FIELDS(userItemInfo, seq_list, walletInfo, success, advanceEnchant, beforeGrade, userItemMasteryInfo);
  }
};

struct P_GC_TRANSCEND_ABILITY_CHANGE_GOODS : net::Message<Packet_GC::GC_TRANSCEND_ABILITY_CHANGE_GOODS> {
  USER_ITEM_GOODS userItemInfo;
  WALLET_INFO walletInfo;
  USER_ITEM_OTHER userItemOther;
  USER_ITEM_OTHER userItemMasteryInfo;
  void fields(auto&& f) { FIELDS(userItemInfo, walletInfo, userItemOther, userItemMasteryInfo); }
};

struct P_GC_ENCHANT_GOODS : net::Message<Packet_GC::GC_ENCHANT_GOODS> {
  USER_ITEM_GOODS userItemInfo;
  std::array<int64_t, 20> seq_list{};
  WALLET_INFO walletInfo;
  int32_t enchantType = 0;
  void fields(auto&& f) { FIELDS(userItemInfo, seq_list, walletInfo, enchantType); }
};

struct P_GC_SMELT_GOODS : net::Message<Packet_GC::GC_SMELT_GOODS> {
  int64_t smeltGoodsSeq = 0;
  int64_t smeltGoodsSeq_fixed = 0;
  USER_ITEM_GOODS userItemInfo;
  WALLET_INFO walletInfo;
  USER_ITEM_OTHER userItemTicketInfo;
  void fields(auto&& f) {
    FIELDS(smeltGoodsSeq, smeltGoodsSeq_fixed, userItemInfo, walletInfo, userItemTicketInfo);
  }
};

struct P_GC_RESELL_GOODS : net::Message<Packet_GC::GC_RESELL_GOODS> {
  std::array<int64_t, 10> userItemSeq{};
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(userItemSeq, walletInfo); }
};

struct P_GC_BUY_SLOT_GOODS : net::Message<Packet_GC::GC_BUY_SLOT_GOODS> {
  int32_t openSlot = 0;
  USER_EQUIP_ITEM_GOODS goodsList;
  WALLET_INFO userWalletInfo;
  void fields(auto&& f) { FIELDS(openSlot, goodsList, userWalletInfo); }
};
