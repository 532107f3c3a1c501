// The shop and its malls.
#pragma once

#include "data/records/mail_records.h"
#include "data/records/mall_records.h"
#include "data/records/match_history.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_VEY_RECOVERY_BY_CASH : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_VEY_RECOVERY_BY_CASH;
  P_CG_VEY_RECOVERY_BY_CASH() { type = ID; }
};

struct P_CG_VEY_RECOVERY_BY_CASH_CANCEL : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_VEY_RECOVERY_BY_CASH_CANCEL;
  P_CG_VEY_RECOVERY_BY_CASH_CANCEL() { type = ID; }
};

struct P_CG_USE_FREE_CHARGE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USE_FREE_CHARGE;
  P_CG_USE_FREE_CHARGE() { type = ID; }
};

struct P_CG_USE_VEY_RECOVERY : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USE_VEY_RECOVERY;
  P_CG_USE_VEY_RECOVERY() { type = ID; }
};

struct P_CG_USER_MALL_INFO_LIST : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USER_MALL_INFO_LIST;
  P_CG_USER_MALL_INFO_LIST() { type = ID; }
  int64_t lastSeq = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastSeq);
  }
};

struct P_CG_BUY_ITEM_DICE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_BUY_ITEM_DICE;
  P_CG_BUY_ITEM_DICE() { type = ID; }
  int64_t userItemSeq_DiceDust = 0;
  int32_t iteminfoID_Dice = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemSeq_DiceDust, iteminfoID_Dice);
  }
};

struct P_CG_BUY_ITEM : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_BUY_ITEM;
  P_CG_BUY_ITEM() { type = ID; }
  int32_t productID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(productID);
  }
};

struct P_CG_BUY_ITEM_CHANGE_NICKNAME : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_BUY_ITEM_CHANGE_NICKNAME;
  P_CG_BUY_ITEM_CHANGE_NICKNAME() { type = ID; }
  int32_t productID = 0;
  int64_t userItemSeq = 0;
  data::Text<61> nickName;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(productID, userItemSeq, nickName);
  }
};

struct P_CG_BUY_VEY_MALL : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_BUY_VEY_MALL;
  P_CG_BUY_VEY_MALL() { type = ID; }
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID);
  }
};

struct P_CG_BUY_GIFT_MALL : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_BUY_GIFT_MALL;
  P_CG_BUY_GIFT_MALL() { type = ID; }
};

struct P_CG_BUY_MILEAGE_OLDMALL : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_BUY_MILEAGE_OLDMALL;
  P_CG_BUY_MILEAGE_OLDMALL() { type = ID; }
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID);
  }
};

struct P_CG_BUY_MILEAGE_MALL : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_BUY_MILEAGE_MALL;
  P_CG_BUY_MILEAGE_MALL() { type = ID; }
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID);
  }
};

struct P_CG_BUY_TOPAZ_MALL : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_BUY_TOPAZ_MALL;
  P_CG_BUY_TOPAZ_MALL() { type = ID; }
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID);
  }
};

struct P_CG_BUY_WALLET_MALL : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_BUY_WALLET_MALL;
  P_CG_BUY_WALLET_MALL() { type = ID; }
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID);
  }
};

struct P_CG_BUY_BANNER_MALL : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_BUY_BANNER_MALL;
  P_CG_BUY_BANNER_MALL() { type = ID; }
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID);
  }
};

struct P_CG_BUY_RECOMMEND_MALL : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_BUY_RECOMMEND_MALL;
  P_CG_BUY_RECOMMEND_MALL() { type = ID; }
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID);
  }
};

struct P_GC_NTF_RIZODUV_AUCTION_STATE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_NTF_RIZODUV_AUCTION_STATE;
  int32_t auction_id = 0;
  int32_t auction_state = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(auction_id, auction_state);
  }
};

struct P_GC_VEY_RECOVERY_BY_CASH : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_VEY_RECOVERY_BY_CASH;
  WALLET_INFO walletInfo;
  USER_GAME_RECORD gameRecordInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(walletInfo, gameRecordInfo);
  }
};

struct P_GC_VEY_RECOVERY_BY_CASH_CANCEL : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_VEY_RECOVERY_BY_CASH_CANCEL;
  USER_GAME_RECORD gameRecordInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(gameRecordInfo);
  }
};

struct P_GC_BUY_ITEM_CHARACTER : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_ITEM_CHARACTER;
  int32_t productID = 0;
  std::array<USER_ITEM_CHARACTER, 10> userItemInfo;
  WALLET_INFO walletInfo;
  USER_BUY_TICKET_INFO ticketInfo;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(productID, userItemInfo, walletInfo, ticketInfo, userMailInfo);
  }
};

struct P_GC_BUY_ITEM_SKILLCARD : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_ITEM_SKILLCARD;
  int32_t productID = 0;
  std::array<USER_ITEM_SKILL, 10> userItemInfo;
  WALLET_INFO walletInfo;
  USER_BUY_TICKET_INFO ticketInfo;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(productID, userItemInfo, walletInfo, ticketInfo, userMailInfo);
  }
};

struct P_GC_BUY_ITEM_OTHER : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_ITEM_OTHER;
  int32_t productID = 0;
  int32_t createResult = 0;
  USER_ITEM_OTHER userItemInfo;
  WALLET_INFO walletInfo;
  USER_CHARGE_INFO userChargeInfo;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(productID, createResult, userItemInfo, walletInfo, userChargeInfo, userMailInfo);
  }
};

struct P_GC_BUY_ITEM_WALLET : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_ITEM_WALLET;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_CHARGE_INFO userChargeInfo;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(productID, walletInfo, userChargeInfo, userMailInfo);
  }
};

struct P_GC_BUY_ITEM_CHANGE_NICKNAME : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_ITEM_CHANGE_NICKNAME;
  int32_t productID = 0;
  data::Text<61> nickName;
  WALLET_INFO walletInfo;
  USER_ITEM_OTHER otherItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(productID, nickName, walletInfo, otherItemInfo);
  }
};

struct P_GC_BUY_ITEM_DICE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_ITEM_DICE;
  USER_ITEM_DICE userItemInfo_Dice;
  USER_ITEM_OTHER userItemInfo_DiceDust;
  WALLET_INFO walletInfo;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userItemInfo_Dice, userItemInfo_DiceDust, walletInfo, userMailInfo);
  }
};

struct P_GC_BUY_ITEM_GOODS : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_ITEM_GOODS;
  int32_t productID = 0;
  std::array<USER_ITEM_GOODS, 10> userItemInfo;
  WALLET_INFO walletInfo;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(productID, userItemInfo, walletInfo, userMailInfo);
  }
};

struct P_GC_BUY_VEY_MALL : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_VEY_MALL;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  std::array<USER_MAIL_INFO, 3> userMailInfo;
  USER_MALL_INFO userMallInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, walletInfo, userMailInfo, userMallInfo);
  }
};

struct P_GC_BUY_GIFT_MALL : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_GIFT_MALL;
  int64_t resetTime = 0;
  int32_t vipGrade = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_CHARGE_INFO userChargeInfo;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(resetTime, vipGrade, productID, walletInfo, userChargeInfo, userMailInfo);
  }
};

struct P_GC_BUY_MILEAGE_OLDMALL : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_MILEAGE_OLDMALL;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  std::array<USER_MAIL_INFO, 3> userMailInfo;
  USER_MALL_INFO userMallInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, walletInfo, userMailInfo, userMallInfo);
  }
};

struct P_GC_BUY_MILEAGE_MALL : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_MILEAGE_MALL;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_MAIL_INFO userMailInfo;
  USER_MALL_INFO userMallInfo;
  USER_ITEM_OTHER consumedItem;
  int32_t rewardID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, walletInfo, userMailInfo, userMallInfo, consumedItem, rewardID);
  }
};

struct P_GC_BUY_TOPAZ_MALL : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_TOPAZ_MALL;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  std::array<USER_MAIL_INFO, 6> userMailInfo;
  USER_MALL_INFO userMallInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, walletInfo, userMailInfo, userMallInfo);
  }
};

struct P_GC_BUY_WALLET_MALL : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_WALLET_MALL;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_MAIL_INFO userMailInfo;
  USER_MALL_INFO userMallInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, walletInfo, userMailInfo, userMallInfo);
  }
};

struct P_GC_BUY_BANNER_MALL : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_BANNER_MALL;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  std::array<USER_MAIL_INFO, 6> userMailInfo;
  USER_MALL_INFO userMallInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, walletInfo, userMailInfo, userMallInfo);
  }
};

struct P_GC_BUY_RECOMMEND_MALL : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_RECOMMEND_MALL;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  std::array<USER_MAIL_INFO, 6> userMailInfo;
  USER_MALL_INFO userMallInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, walletInfo, userMailInfo, userMallInfo);
  }
};

struct P_GC_USE_FREE_CHARGE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USE_FREE_CHARGE;
  USER_CHARGE_INFO chargeInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(chargeInfo, walletInfo);
  }
};

struct P_GC_USE_VEY_RECOVERY : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USE_VEY_RECOVERY;
  USER_CHARGE_INFO chargeInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(chargeInfo, walletInfo);
  }
};

struct P_GC_USER_MALL_INFO_LIST : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USER_MALL_INFO_LIST;
  int32_t maxCount = 0;
  std::array<USER_MALL_INFO, 20> mallInfoList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(maxCount, mallInfoList);
  }
};

struct P_GC_USE_EMERGENCY_CHARGE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USE_EMERGENCY_CHARGE;
  int64_t vey = 0;
  bool isFree = false;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(vey, isFree);
  }
};
