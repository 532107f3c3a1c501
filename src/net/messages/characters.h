// Improving and selling characters.
#pragma once

#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_ENCHANT_CHARACTER : net::Request<Packet_CG::CG_ENCHANT_CHARACTER> {
  int64_t userItemSeq = 0;
  std::vector<int64_t> seq_list;  // the characters that are used up
  void fields(auto&& f) {
    FIELDS(userItemSeq);
    f.list(seq_list);
  }
};

struct P_CG_RESELL_CHARACTER : net::Request<Packet_CG::CG_RESELL_CHARACTER> {
  std::array<int64_t, 10> userItemSeq{};
  void fields(auto&& f) { FIELDS(userItemSeq); }
};

struct P_CG_SMELT_CHARACTER : net::Request<Packet_CG::CG_SMELT_CHARACTER> {
  int64_t userItemSeq = 0;
  int32_t enchantType = 0;
  int32_t ticketID = 0;
  void fields(auto&& f) { FIELDS(userItemSeq, enchantType, ticketID); }
};

struct P_CG_SEMLT_CHARACTER_MATERIAL : net::Request<Packet_CG::CG_SEMLT_CHARACTER_MATERIAL> {
  int64_t userItemSeq = 0;
  int64_t materialSeq = 0;
  void fields(auto&& f) { FIELDS(userItemSeq, materialSeq); }
};

struct P_CG_TRANSCEND_CHARACTER : net::Request<Packet_CG::CG_TRANSCEND_CHARACTER> {
  int64_t userItemSeq = 0;
  int32_t enchantType = 0;
  int32_t ticketID = 0;
  void fields(auto&& f) { FIELDS(userItemSeq, enchantType, ticketID); }
};

struct P_CG_TRANSCEND_CHARACTER_FIX : net::Request<Packet_CG::CG_TRANSCEND_CHARACTER_FIX> {
  int64_t userItemSeq = 0;
  void fields(auto&& f) { FIELDS(userItemSeq); }
};

struct P_GC_TRANSCEND_CHARACTER_FIX : net::Message<Packet_GC::GC_TRANSCEND_CHARACTER_FIX> {
  USER_ITEM_CHARACTER resultUserItemCharacter;
  void fields(auto&& f) { FIELDS(resultUserItemCharacter); }
};

struct P_GC_ENCHANT_CHARACTER : net::Message<Packet_GC::GC_ENCHANT_CHARACTER> {
  USER_ITEM_CHARACTER userItemInfo;
  WALLET_INFO walletInfo;
  int32_t titleID = 0;
  int32_t enchantType = 0;
  int32_t seq_count = 0;
  std::vector<int64_t> seq_list;
  void fields(auto&& f) {
    FIELDS(userItemInfo, walletInfo, titleID, enchantType, seq_count);
    f.counted(seq_list, seq_count);
  }
};

struct P_GC_RESELL_CHARACTER : net::Message<Packet_GC::GC_RESELL_CHARACTER> {
  std::array<int64_t, 10> userItemSeq{};
  WALLET_INFO walletInfo;
  int32_t titleID = 0;
  void fields(auto&& f) { FIELDS(userItemSeq, walletInfo, titleID); }
};

struct P_GC_SMELT_CHARACTER : net::Message<Packet_GC::GC_SMELT_CHARACTER> {
  USER_ITEM_CHARACTER userItemInfo;
  WALLET_INFO walletInfo;
  USER_ITEM_OTHER userItemTicketInfo;
  USER_ITEM_OTHER userItemMasteryInfo;
  void fields(auto&& f) { FIELDS(userItemInfo, walletInfo, userItemTicketInfo, userItemMasteryInfo); }
};

struct P_GC_SMELT_CHARACTER_MATERIAL : net::Message<Packet_GC::GC_SMELT_CHARACTER_MATERIAL> {
  int64_t materialSeq = 0;
  USER_ITEM_CHARACTER userItemInfo;
  USER_ITEM_OTHER userItemMasteryInfo;
  void fields(auto&& f) { FIELDS(materialSeq, userItemInfo, userItemMasteryInfo); }
};

struct P_GC_TRANSCEND_CHARACTER : net::Message<Packet_GC::GC_TRANSCEND_CHARACTER> {
  USER_ITEM_CHARACTER resultUserItemCharacter;
  USER_ITEM_OTHER trsdMtrl;
  WALLET_INFO walletInfo;
  USER_ITEM_OTHER userItemTicketInfo;
  USER_ITEM_OTHER userItemMasteryInfo;
  void fields(auto&& f) {
    FIELDS(resultUserItemCharacter, trsdMtrl, walletInfo, userItemTicketInfo, userItemMasteryInfo);
  }
};
