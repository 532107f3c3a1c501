// Draws.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/box_gacha.h"
#include "data/records/mall_records.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_UPDATE_SELECT_GACHA_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_UPDATE_SELECT_GACHA_INFO;
  P_CG_UPDATE_SELECT_GACHA_INFO() { type = ID; }
};

struct P_CG_RUN_SELECT_GACHA : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_RUN_SELECT_GACHA;
  P_CG_RUN_SELECT_GACHA() { type = ID; }
};

struct P_CG_REFRESH_SELECT_GACHA : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_SELECT_GACHA;
  P_CG_REFRESH_SELECT_GACHA() { type = ID; }
};

struct P_CG_RECEIVE_FREE_SELECT_GACHA : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_RECIEVE_FREE_SELECT_GACHA;
  P_CG_RECEIVE_FREE_SELECT_GACHA() { type = ID; }
};

struct P_CG_REFRESH_GACHA_TICKET_INFO_LIST : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_GACHA_TICKET_INFO_LIST;
  P_CG_REFRESH_GACHA_TICKET_INFO_LIST() { type = ID; }
  int32_t reqPageNum = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum);
  }
};

struct P_CG_REFRESH_GACHA_MILEAGE_INFO_LIST : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_GACHA_MILEAGE_INFO_LIST;
  P_CG_REFRESH_GACHA_MILEAGE_INFO_LIST() { type = ID; }
  int32_t reqPageNum = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum);
  }
};

struct P_CG_REWARD_GACHA_MILEAGE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REWARD_GACHA_MILEAGE;
  P_CG_REWARD_GACHA_MILEAGE() { type = ID; }
  int32_t gachaType = 0;
  int32_t gachaGroup = 0;
  int32_t selectPoint = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(gachaType, gachaGroup, selectPoint);
  }
};

struct P_CG_BUY_GACHA_MALL : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_BUY_GACHA_MALL;
  P_CG_BUY_GACHA_MALL() { type = ID; }
  int64_t mallSeq = 0;
  int32_t productID = 0;
  int32_t ticketID = 0;
  int32_t ticketCnt = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, ticketID, ticketCnt);
  }
};

struct P_CG_BUY_GACHA_MALL_BY_TICKET : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_BUY_GACHA_MALL_BY_TICKET;
  P_CG_BUY_GACHA_MALL_BY_TICKET() { type = ID; }
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID);
  }
};

struct P_CG_BOX_GACHA_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_BOX_GACHA_SCHEDULE;
  P_CG_BOX_GACHA_SCHEDULE() { type = ID; }
};

struct P_CG_REFRESH_BOX_GACHA_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_BOX_GACHA_INFO;
  P_CG_REFRESH_BOX_GACHA_INFO() { type = ID; }
};

struct P_CG_BOX_GACHA_RESET : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_BOX_GACHA_RESET;
  P_CG_BOX_GACHA_RESET() { type = ID; }
};

struct P_CG_BOX_GACHA_RUN : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_BOX_GACHA_RUN;
  P_CG_BOX_GACHA_RUN() { type = ID; }
  int32_t gachaCount = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(gachaCount);
  }
};

struct P_GC_UPDATE_SELECT_GACHA_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_UPDATE_SELECT_GACHA_INFO;
  int32_t _result = 0;
  USER_SELECT_GACHA_INFO _gachaInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_result, _gachaInfo);
  }
};

struct P_GC_RUN_SELECT_GACHA : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_RUN_SELECT_GACHA;
  int32_t _result = 0;
  USER_SELECT_GACHA_INFO _gachaInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_result, _gachaInfo);
  }
};

struct P_GC_REFRESH_SELECT_GACHA : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_SELECT_GACHA;
  int32_t _result = 0;
  USER_SELECT_GACHA_INFO _gachaInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_result, _gachaInfo);
  }
};

struct P_GC_RECIEVE_FREE_SELECT_GACHA : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_RECIEVE_FREE_SELECT_GACHA;
  int32_t _result = 0;
  USER_SELECT_GACHA_INFO _gachaInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(_result, _gachaInfo);
  }
};

struct P_GC_BUY_GACHA_MALL_IMPRINT : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_GACHA_MALL_IMPRINT;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_MALL_INFO userMallInfo;
  std::array<USER_ITEM_OTHER, 10> userItemInfo;
  USER_GACHA_TICKET_INFO gachaTicketInfo;
  USER_GACHA_MILEAGE_INFO gachaMileageInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, walletInfo, userMallInfo, userItemInfo, gachaTicketInfo, gachaMileageInfo);
  }
};

struct P_GC_BUY_GACHA_MALL_CHARACTER : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_GACHA_MALL_CHARACTER;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_MALL_INFO userMallInfo;
  std::array<USER_ITEM_CHARACTER, 10> userItemInfo;
  USER_GACHA_TICKET_INFO gachaTicketInfo;
  USER_GACHA_MILEAGE_INFO gachaMileageInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, walletInfo, userMallInfo, userItemInfo, gachaTicketInfo, gachaMileageInfo);
  }
};

struct P_GC_BUY_GACHA_MALL_SKILLCARD : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_GACHA_MALL_SKILLCARD;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_MALL_INFO userMallInfo;
  std::array<USER_ITEM_SKILL, 10> userItemInfo;
  std::array<int32_t, 10> rareItemState{};
  USER_GACHA_TICKET_INFO gachaTicketInfo;
  USER_GACHA_MILEAGE_INFO gachaMileageInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, walletInfo, userMallInfo, userItemInfo, rareItemState, gachaTicketInfo,
           gachaMileageInfo);
  }
};

struct P_GC_BUY_GACHA_MALL_GOODS : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_GACHA_MALL_GOODS;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  int32_t minRateGoodsId = 0;
  int32_t lowestGoodsId = 0;
  WALLET_INFO walletInfo;
  USER_MALL_INFO userMallInfo;
  std::array<USER_ITEM_GOODS, 10> userItemInfo;
  USER_GACHA_TICKET_INFO gachaTicketInfo;
  USER_GACHA_MILEAGE_INFO gachaMileageInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, minRateGoodsId, lowestGoodsId, walletInfo, userMallInfo, userItemInfo,
           gachaTicketInfo, gachaMileageInfo);
  }
};

struct P_GC_BUY_GACHA_MALL_OTHER : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_GACHA_MALL_OTHER;
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_MALL_INFO userMallInfo;
  USER_ITEM_OTHER userItemInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(mallSeq, productID, walletInfo, userMallInfo, userItemInfo);
  }
};

struct P_GC_BOX_GACHA_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BOX_GACHA_SCHEDULE;
  BOX_GACHA_INFO scheduleInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(scheduleInfo);
  }
};

struct P_GC_REFRESH_BOX_GACHA_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_BOX_GACHA_INFO;
  USER_BOX_GACHA_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_BOX_GACHA_RUN : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BOX_GACHA_RUN;
  USER_BOX_GACHA_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_BOX_GACHA_RESET : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BOX_GACHA_RESET;
  USER_BOX_GACHA_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_REFRESH_GACHA_TICKET_INFO_LIST : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_GACHA_TICKET_INFO_LIST;
  int32_t reqPageNum = 0;
  int32_t maxPageNum = 0;
  std::array<USER_GACHA_TICKET_INFO, 16> productList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum, maxPageNum, productList);
  }
};

struct P_GC_REFRESH_GACHA_MILEAGE_INFO_LIST : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_GACHA_MILEAGE_INFO_LIST;
  int32_t reqPageNum = 0;
  int32_t maxPageNum = 0;
  std::array<USER_GACHA_MILEAGE_INFO, 16> productList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum, maxPageNum, productList);
  }
};

struct P_GC_REWARD_GACHA_MILEAGE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REWARD_GACHA_MILEAGE;
  USER_GACHA_MILEAGE_INFO gachaMileageInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(gachaMileageInfo);
  }
};
