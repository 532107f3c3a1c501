// Mastery.
#pragma once

#include "data/records/mail_records.h"
#include "data/records/mastery_records.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Declares the messages for reading masteries page by page, running them, making fragments,
// exchanging dust and taking rewards. Each of the six outgoing structs has an answer of the same
// name stem. Most of the outgoing ones name a mastery by id, and many answers return the whole
// mastery record along with the items, mail or wallet affected.
struct P_CG_REFRESH_MASTERY_INFO : net::Question<Packet_CG::CG_REFRESH_MASTERY_INFO> {
  int32_t reqPageNum = 0;
  void fields(auto&& f) { FIELDS(reqPageNum); }
};

struct P_CG_MASTERY_FRAGMENT : net::Request<Packet_CG::CG_MASTERY_FRAGMENT> {
  int32_t masteryID = 0;
  // Up to 16 items by sequence number; unused slots stay 0.
  std::array<int64_t, 16> itemSeqs{};
  void fields(auto&& f) { FIELDS(masteryID, itemSeqs); }
};

struct P_CG_MASTERY_RUN : net::Request<Packet_CG::CG_MASTERY_RUN> {
  int32_t masteryID = 0;
  int32_t masteryType = 0;
  // The two fragment flags are separate, so either, both or neither can be set.
  bool useFragment = false;
  bool useMasterFragment = false;
  void fields(auto&& f) { FIELDS(masteryID, masteryType, useFragment, useMasterFragment); }
};

struct P_CG_MASTERY_DICE_DUST_EXCHANGE : net::Request<Packet_CG::CG_MASTERY_DICE_DUST_EXCHANGE> {
  int32_t masteryID = 0;
  int32_t cnt = 0;
  void fields(auto&& f) { FIELDS(masteryID, cnt); }
};

struct P_CG_MASTERY_REWARD : net::Claim<Packet_CG::CG_MASTERY_REWARD> {
  int32_t masteryID = 0;
  int32_t masteryType = 0;
  void fields(auto&& f) { FIELDS(masteryID, masteryType); }
};

struct P_CG_MASTERY_ABILITY_GACHA : net::Request<Packet_CG::CG_MASTERY_ABILITY_GACHA> {
  int32_t masteryID = 0;
  int32_t masteryType = 0;
  void fields(auto&& f) { FIELDS(masteryID, masteryType); }
};

struct P_GC_REFRESH_MASTERY_INFO : net::Message<Packet_GC::GC_REFRESH_MASTERY_INFO> {
  // Repeats the requested page, so an answer can be matched to its question.
  int32_t reqPageNum = 0;
  int32_t maxPageNum = 0;
  // One page holds 16 records, so 40 masteries would take three pages.
  std::array<USER_MASTERY_INFO, 16> info;
  void fields(auto&& f) { FIELDS(reqPageNum, maxPageNum, info); }
};

struct P_GC_MASTERY_FRAGMENT : net::Message<Packet_GC::GC_MASTERY_FRAGMENT> {
  int32_t masteryID = 0;
  // A 64-bit count, unlike the 32-bit cnt of the dust exchange.
  int64_t resultCount = 0;
  std::array<int64_t, 16> itemSeqs{};
  USER_ITEM_OTHER userItemOtherMasteryFragment;
  void fields(auto&& f) { FIELDS(masteryID, resultCount, itemSeqs, userItemOtherMasteryFragment); }
};

// Carries both an item and a wallet record, though only one of them tells the payment; tellsWallet
// picks it.
struct P_GC_MASTERY_RUN : net::Message<Packet_GC::GC_MASTERY_RUN> {
  USER_ITEM_OTHER itemInfo;
  USER_MASTERY_INFO info;
  WALLET_INFO walletInfo;
  int32_t slotIndex = 0;
  // A sequence of 0 gives true and the wallet counts; 1 or more gives false and itemInfo counts.
  // Check this before using walletInfo, which is visited in both cases.
  bool tellsWallet() const { return itemInfo.seq < 1; }  // else fragments have paid
  void fields(auto&& f) { FIELDS(itemInfo, info, walletInfo, slotIndex); }
};

struct P_GC_MASTERY_DICE_DUST_EXCHANGE : net::Message<Packet_GC::GC_MASTERY_DICE_DUST_EXCHANGE> {
  // Two records of the same type, told apart only by their place in FIELDS.
  USER_ITEM_OTHER itemInfo;
  USER_ITEM_OTHER userItemOtherMasteryFragment;
  void fields(auto&& f) { FIELDS(itemInfo, userItemOtherMasteryFragment); }
};

struct P_GC_MASTERY_REWARD : net::Message<Packet_GC::GC_MASTERY_REWARD> {
  USER_MASTERY_INFO info;
  // The reward answer includes a mail record and no wallet.
  USER_MAIL_INFO userMailInfo;
  int32_t abilityReward = 0;
  void fields(auto&& f) { FIELDS(info, userMailInfo, abilityReward); }
};

struct P_GC_MASTERY_ABILITY_GACHA : net::Message<Packet_GC::GC_MASTERY_ABILITY_GACHA> {
  USER_MASTERY_INFO info;
  // Named userWalletInfo here but walletInfo in P_GC_MASTERY_RUN, so generic code cannot rely on
  // one name.
  WALLET_INFO userWalletInfo;
  void fields(auto&& f) { FIELDS(info, userWalletInfo); }
};
