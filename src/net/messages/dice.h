// Improving and selling dice.
#pragma once

#include "data/records/item_base.h"
#include "data/records/mail_records.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_DICE_REWARD_LEVEL : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_DICE_REWARD_LEVEL;
  P_CG_DICE_REWARD_LEVEL() { type = ID; }
};

struct P_CG_REFRESH_DICE_REWARD_LEVEL : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_DICE_REWARD_LEVEL;
  P_CG_REFRESH_DICE_REWARD_LEVEL() { type = ID; }
};

struct P_CG_DICE_HOLE_PUNCHING : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_DICE_HOLE_PUNCHING;
  P_CG_DICE_HOLE_PUNCHING() { type = ID; }
  int64_t target_dice_seq = 0;
  int32_t target_hole_idx = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(target_dice_seq, target_hole_idx);
  }
};

struct P_CG_DICE_HOLE_UPDATE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_DICE_HOLE_UPDATE;
  P_CG_DICE_HOLE_UPDATE() { type = ID; }
  int64_t target_dice_seq = 0;
  int32_t target_hole_idx = 0;
  int64_t source_dice_seq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(target_dice_seq, target_hole_idx, source_dice_seq);
  }
};

struct P_CG_ENCHANT_DICE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_ENCHANT_DICE;
  P_CG_ENCHANT_DICE() { type = ID; }
  int64_t userItemSeq_Dice = 0;
  int64_t userItemSeq_DiceDust = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq_Dice, userItemSeq_DiceDust);
  }
};

struct P_CG_REWARD_DICE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REWARD_DICE;
  P_CG_REWARD_DICE() { type = ID; }
  int64_t userItemSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq);
  }
};

struct P_CG_RESELL_DICE_DUST : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_RESELL_DICE_DUST;
  P_CG_RESELL_DICE_DUST() { type = ID; }
  std::array<int64_t, 10> userItemSeq{};
  std::array<int64_t, 10> resellValue{};
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq, resellValue);
  }
};

struct P_GC_DICE_REWARD_LEVEL : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_DICE_REWARD_LEVEL;
  int64_t nextDiceRewardLevelReceiveTime = 0;
  REWARD_ITEM_INFO rewardItem;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(nextDiceRewardLevelReceiveTime, rewardItem);
  }
};

struct P_GC_REFRESH_DICE_REWARD_LEVEL : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_DICE_REWARD_LEVEL;
  int32_t userDiceRewardLevel = 0;
  int64_t userDiceRewardLevelReceiveTime = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userDiceRewardLevel, userDiceRewardLevelReceiveTime);
  }
};

struct P_GC_DICE_HOLE_PUNCHING : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_DICE_HOLE_PUNCHING;
  USER_ITEM_DICE dice;
  USER_ITEM_OTHER dice_dust;
  USER_ITEM_OTHER userItemMasteryInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(dice, dice_dust, userItemMasteryInfo);
  }
};

struct P_GC_DICE_HOLE_UPDATE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_DICE_HOLE_UPDATE;
  USER_ITEM_DICE dice;
  WALLET_INFO wallet;
  int64_t second_dice_seq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(dice, wallet, second_dice_seq);
  }
};

struct P_GC_ENCHANT_DICE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_ENCHANT_DICE;
  USER_ITEM_DICE userItemInfo;
  USER_ITEM_OTHER otherItemInfo;
  WALLET_INFO walletInfo;
  USER_ITEM_OTHER userItemMasteryInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemInfo, otherItemInfo, walletInfo, userItemMasteryInfo);
  }
};

struct P_GC_REWARD_DICE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REWARD_DICE;
  USER_ITEM_DICE userItemDice;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemDice, userMailInfo);
  }
};

struct P_GC_RESELL_DICE_DUST : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_RESELL_DICE_DUST;
  std::array<USER_ITEM_OTHER, 10> userItemInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemInfo, walletInfo);
  }
};
