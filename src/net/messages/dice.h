// Sockets and levels of dice, the rewards for them, and selling dust.
#pragma once

#include "data/records/item_base.h"
#include "data/records/mail_records.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_DICE_REWARD_LEVEL : net::Claim<Packet_CG::CG_DICE_REWARD_LEVEL> {};

struct P_CG_REFRESH_DICE_REWARD_LEVEL : net::Question<Packet_CG::CG_REFRESH_DICE_REWARD_LEVEL> {};

struct P_CG_DICE_HOLE_PUNCHING : net::Request<Packet_CG::CG_DICE_HOLE_PUNCHING> {
  int64_t target_dice_seq = 0;
  int32_t target_hole_idx = 0;
  void fields(auto&& f) { FIELDS(target_dice_seq, target_hole_idx); }
};

struct P_CG_DICE_HOLE_UPDATE : net::Request<Packet_CG::CG_DICE_HOLE_UPDATE> {
  int64_t target_dice_seq = 0;
  int32_t target_hole_idx = 0;
  int64_t source_dice_seq = 0;
  void fields(auto&& f) { FIELDS(target_dice_seq, target_hole_idx, source_dice_seq); }
};

struct P_CG_ENCHANT_DICE : net::Request<Packet_CG::CG_ENCHANT_DICE> {
  int64_t userItemSeq_Dice = 0;
  int64_t userItemSeq_DiceDust = 0;
  void fields(auto&& f) { FIELDS(userItemSeq_Dice, userItemSeq_DiceDust); }
};

struct P_CG_REWARD_DICE : net::Claim<Packet_CG::CG_REWARD_DICE> {
  int64_t userItemSeq = 0;
  void fields(auto&& f) { FIELDS(userItemSeq); }
};

struct P_CG_RESELL_DICE_DUST : net::Request<Packet_CG::CG_RESELL_DICE_DUST> {
  std::array<int64_t, 10> userItemSeq{};
  std::array<int64_t, 10> resellValue{};
  void fields(auto&& f) { FIELDS(userItemSeq, resellValue); }
};

struct P_GC_DICE_REWARD_LEVEL : net::Message<Packet_GC::GC_DICE_REWARD_LEVEL> {
  int64_t nextDiceRewardLevelReceiveTime = 0;
  REWARD_ITEM_INFO rewardItem;
  void fields(auto&& f) { FIELDS(nextDiceRewardLevelReceiveTime, rewardItem); }
};

struct P_GC_REFRESH_DICE_REWARD_LEVEL : net::Message<Packet_GC::GC_REFRESH_DICE_REWARD_LEVEL> {
  int32_t userDiceRewardLevel = 0;
  int64_t userDiceRewardLevelReceiveTime = 0;
  void fields(auto&& f) { FIELDS(userDiceRewardLevel, userDiceRewardLevelReceiveTime); }
};

struct P_GC_DICE_HOLE_PUNCHING : net::Message<Packet_GC::GC_DICE_HOLE_PUNCHING> {
  USER_ITEM_DICE dice;
  USER_ITEM_OTHER dice_dust;
  USER_ITEM_OTHER userItemMasteryInfo;
  void fields(auto&& f) { FIELDS(dice, dice_dust, userItemMasteryInfo); }
};

struct P_GC_DICE_HOLE_UPDATE : net::Message<Packet_GC::GC_DICE_HOLE_UPDATE> {
  USER_ITEM_DICE dice;
  WALLET_INFO wallet;
  int64_t second_dice_seq = 0;
  void fields(auto&& f) { FIELDS(dice, wallet, second_dice_seq); }
};

struct P_GC_ENCHANT_DICE : net::Message<Packet_GC::GC_ENCHANT_DICE> {
  USER_ITEM_DICE userItemInfo;
  USER_ITEM_OTHER otherItemInfo;
  WALLET_INFO walletInfo;
  USER_ITEM_OTHER userItemMasteryInfo;
  void fields(auto&& f) { FIELDS(userItemInfo, otherItemInfo, walletInfo, userItemMasteryInfo); }
};

struct P_GC_REWARD_DICE : net::Message<Packet_GC::GC_REWARD_DICE> {
  USER_ITEM_DICE userItemDice;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) { FIELDS(userItemDice, userMailInfo); }
};

struct P_GC_RESELL_DICE_DUST : net::Message<Packet_GC::GC_RESELL_DICE_DUST> {
  std::array<USER_ITEM_OTHER, 10> userItemInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(userItemInfo, walletInfo); }
};
