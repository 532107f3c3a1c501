// The shop and its malls.
#pragma once

#include "data/records/mail_records.h"
#include "data/records/mall_records.h"
#include "data/records/match_history.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_VEY_RECOVERY_BY_CASH : net::Request<Packet_CG::CG_VEY_RECOVERY_BY_CASH> {};

struct P_CG_VEY_RECOVERY_BY_CASH_CANCEL : net::Request<Packet_CG::CG_VEY_RECOVERY_BY_CASH_CANCEL> {};

struct P_CG_USE_FREE_CHARGE : net::Request<Packet_CG::CG_USE_FREE_CHARGE> {};

struct P_CG_USE_VEY_RECOVERY : net::Request<Packet_CG::CG_USE_VEY_RECOVERY> {};

struct P_CG_USER_MALL_INFO_LIST : net::Question<Packet_CG::CG_USER_MALL_INFO_LIST> {
  int64_t lastSeq = 0;
  void fields(auto&& f) { FIELDS(lastSeq); }
};

struct P_CG_BUY_ITEM_DICE : net::Request<Packet_CG::CG_BUY_ITEM_DICE> {
  int64_t userItemSeq_DiceDust = 0;
  int32_t iteminfoID_Dice = 0;
  void fields(auto&& f) { FIELDS(userItemSeq_DiceDust, iteminfoID_Dice); }
};

struct P_CG_BUY_ITEM : net::Request<Packet_CG::CG_BUY_ITEM> {
  int32_t productID = 0;
  void fields(auto&& f) { FIELDS(productID); }
};

struct P_CG_BUY_ITEM_CHANGE_NICKNAME : net::Request<Packet_CG::CG_BUY_ITEM_CHANGE_NICKNAME> {
  int32_t productID = 0;
  int64_t userItemSeq = 0;
  data::Name nickName;
  void fields(auto&& f) { FIELDS(productID, userItemSeq, nickName); }
};

struct P_CG_BUY_VEY_MALL : net::Request<Packet_CG::CG_BUY_VEY_MALL> {
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) { FIELDS(mallSeq, productID); }
};

struct P_CG_BUY_GIFT_MALL : net::Request<Packet_CG::CG_BUY_GIFT_MALL> {};

struct P_CG_BUY_MILEAGE_OLDMALL : net::Request<Packet_CG::CG_BUY_MILEAGE_OLDMALL> {
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) { FIELDS(mallSeq, productID); }
};

struct P_CG_BUY_MILEAGE_MALL : net::Request<Packet_CG::CG_BUY_MILEAGE_MALL> {
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) { FIELDS(mallSeq, productID); }
};

struct P_CG_BUY_TOPAZ_MALL : net::Request<Packet_CG::CG_BUY_TOPAZ_MALL> {
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) { FIELDS(mallSeq, productID); }
};

struct P_CG_BUY_WALLET_MALL : net::Request<Packet_CG::CG_BUY_WALLET_MALL> {
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) { FIELDS(mallSeq, productID); }
};

struct P_CG_BUY_BANNER_MALL : net::Request<Packet_CG::CG_BUY_BANNER_MALL> {
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) { FIELDS(mallSeq, productID); }
};

struct P_CG_BUY_RECOMMEND_MALL : net::Request<Packet_CG::CG_BUY_RECOMMEND_MALL> {
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) { FIELDS(mallSeq, productID); }
};

struct P_GC_NTF_RIZODUV_AUCTION_STATE : net::Message<Packet_GC::GC_NTF_RIZODUV_AUCTION_STATE> {
  int32_t auction_id = 0;
  int32_t auction_state = 0;
  void fields(auto&& f) { FIELDS(auction_id, auction_state); }
};

struct P_GC_VEY_RECOVERY_BY_CASH : net::Message<Packet_GC::GC_VEY_RECOVERY_BY_CASH> {
  WALLET_INFO walletInfo;
  USER_GAME_RECORD gameRecordInfo;
  void fields(auto&& f) { FIELDS(walletInfo, gameRecordInfo); }
};

struct P_GC_VEY_RECOVERY_BY_CASH_CANCEL : net::Message<Packet_GC::GC_VEY_RECOVERY_BY_CASH_CANCEL> {
  USER_GAME_RECORD gameRecordInfo;
  void fields(auto&& f) { FIELDS(gameRecordInfo); }
};

struct P_GC_BUY_ITEM_CHARACTER : net::Message<Packet_GC::GC_BUY_ITEM_CHARACTER> {
  int32_t productID = 0;
  std::array<USER_ITEM_CHARACTER, 10> userItemInfo;
  WALLET_INFO walletInfo;
  USER_BUY_TICKET_INFO ticketInfo;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) { FIELDS(productID, userItemInfo, walletInfo, ticketInfo, userMailInfo); }
};

struct P_GC_BUY_ITEM_SKILLCARD : net::Message<Packet_GC::GC_BUY_ITEM_SKILLCARD> {
  int32_t productID = 0;
  std::array<USER_ITEM_SKILL, 10> userItemInfo;
  WALLET_INFO walletInfo;
  USER_BUY_TICKET_INFO ticketInfo;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) { FIELDS(productID, userItemInfo, walletInfo, ticketInfo, userMailInfo); }
};

struct P_GC_BUY_ITEM_OTHER : net::Message<Packet_GC::GC_BUY_ITEM_OTHER> {
  int32_t productID = 0;
  int32_t createResult = 0;
  USER_ITEM_OTHER userItemInfo;
  WALLET_INFO walletInfo;
  USER_CHARGE_INFO userChargeInfo;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) {
    FIELDS(productID, createResult, userItemInfo, walletInfo, userChargeInfo, userMailInfo);
  }
};

struct P_GC_BUY_ITEM_WALLET : net::Message<Packet_GC::GC_BUY_ITEM_WALLET> {
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_CHARGE_INFO userChargeInfo;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) { FIELDS(productID, walletInfo, userChargeInfo, userMailInfo); }
};

struct P_GC_BUY_ITEM_CHANGE_NICKNAME : net::Message<Packet_GC::GC_BUY_ITEM_CHANGE_NICKNAME> {
  int32_t productID = 0;
  data::Name nickName;
  WALLET_INFO walletInfo;
  USER_ITEM_OTHER otherItemInfo;
  void fields(auto&& f) { FIELDS(productID, nickName, walletInfo, otherItemInfo); }
};

struct P_GC_BUY_ITEM_DICE : net::Message<Packet_GC::GC_BUY_ITEM_DICE> {
  USER_ITEM_DICE userItemInfo_Dice;
  USER_ITEM_OTHER userItemInfo_DiceDust;
  WALLET_INFO walletInfo;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) { FIELDS(userItemInfo_Dice, userItemInfo_DiceDust, walletInfo, userMailInfo); }
};

struct P_GC_BUY_ITEM_GOODS : net::Message<Packet_GC::GC_BUY_ITEM_GOODS> {
  int32_t productID = 0;
  std::array<USER_ITEM_GOODS, 10> userItemInfo;
  WALLET_INFO walletInfo;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) { FIELDS(productID, userItemInfo, walletInfo, userMailInfo); }
};

template <size_t mails>
struct P_GC_BUY_MALL_BASE : PACKET_BASE {
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  std::array<USER_MAIL_INFO, mails> userMailInfo;
  USER_MALL_INFO userMallInfo;
  void fields(auto&& f) { FIELDS(mallSeq, productID, walletInfo, userMailInfo, userMallInfo); }
};

struct P_GC_BUY_VEY_MALL : net::Message<Packet_GC::GC_BUY_VEY_MALL, P_GC_BUY_MALL_BASE<3>> {};

struct P_GC_BUY_GIFT_MALL : net::Message<Packet_GC::GC_BUY_GIFT_MALL> {
  int64_t resetTime = 0;
  int32_t vipGrade = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_CHARGE_INFO userChargeInfo;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) { FIELDS(resetTime, vipGrade, productID, walletInfo, userChargeInfo, userMailInfo); }
};

struct P_GC_BUY_MILEAGE_OLDMALL : net::Message<Packet_GC::GC_BUY_MILEAGE_OLDMALL, P_GC_BUY_MALL_BASE<3>> {};

struct P_GC_BUY_MILEAGE_MALL : net::Message<Packet_GC::GC_BUY_MILEAGE_MALL> {
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_MAIL_INFO userMailInfo;
  USER_MALL_INFO userMallInfo;
  USER_ITEM_OTHER consumedItem;
  int32_t rewardID = 0;
  void fields(auto&& f) {
    FIELDS(mallSeq, productID, walletInfo, userMailInfo, userMallInfo, consumedItem, rewardID);
  }
};

struct P_GC_BUY_TOPAZ_MALL : net::Message<Packet_GC::GC_BUY_TOPAZ_MALL, P_GC_BUY_MALL_BASE<6>> {};

struct P_GC_BUY_WALLET_MALL : net::Message<Packet_GC::GC_BUY_WALLET_MALL> {
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_MAIL_INFO userMailInfo;
  USER_MALL_INFO userMallInfo;
  void fields(auto&& f) { FIELDS(mallSeq, productID, walletInfo, userMailInfo, userMallInfo); }
};

struct P_GC_BUY_BANNER_MALL : net::Message<Packet_GC::GC_BUY_BANNER_MALL, P_GC_BUY_MALL_BASE<6>> {};

struct P_GC_BUY_RECOMMEND_MALL : net::Message<Packet_GC::GC_BUY_RECOMMEND_MALL, P_GC_BUY_MALL_BASE<6>> {};

struct P_GC_USE_FREE_CHARGE : net::Message<Packet_GC::GC_USE_FREE_CHARGE> {
  USER_CHARGE_INFO chargeInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(chargeInfo, walletInfo); }
};

struct P_GC_USE_VEY_RECOVERY : net::Message<Packet_GC::GC_USE_VEY_RECOVERY> {
  USER_CHARGE_INFO chargeInfo;
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(chargeInfo, walletInfo); }
};

struct P_GC_USER_MALL_INFO_LIST : net::Message<Packet_GC::GC_USER_MALL_INFO_LIST> {
  int32_t maxCount = 0;
  std::array<USER_MALL_INFO, 20> mallInfoList;
  void fields(auto&& f) { FIELDS(maxCount, mallInfoList); }
};

struct P_GC_USE_EMERGENCY_CHARGE : net::Message<Packet_GC::GC_USE_EMERGENCY_CHARGE> {
  int64_t vey = 0;
  bool isFree = false;
  void fields(auto&& f) { FIELDS(vey, isFree); }
};
