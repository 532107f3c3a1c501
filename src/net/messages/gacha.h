// Draws.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/box_gacha.h"
#include "data/records/mall_records.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Carries the draws: the selectable draw, the ones bought in the mall, the box draw, and the
// tickets and mileage that go with them. The client asks or orders with a P_CG_ struct. A mall
// purchase is answered by one of five structs, chosen by the kind of item drawn, so a handler for
// purchases has to cover all five. The other draws are answered with the updated record of that
// draw, and the ticket and mileage lists come in pages.
struct P_CG_UPDATE_SELECT_GACHA_INFO : net::Question<Packet_CG::CG_UPDATE_SELECT_GACHA_INFO> {};

struct P_CG_RUN_SELECT_GACHA : net::Request<Packet_CG::CG_RUN_SELECT_GACHA> {};

struct P_CG_REFRESH_SELECT_GACHA : net::Question<Packet_CG::CG_REFRESH_SELECT_GACHA> {};

// The packet id is spelled RECIEVE, and so is the struct of the answer, so a text search needs
// both spellings to find the whole exchange.
struct P_CG_RECEIVE_FREE_SELECT_GACHA : net::Request<Packet_CG::CG_RECIEVE_FREE_SELECT_GACHA> {};

struct P_CG_REFRESH_GACHA_TICKET_INFO_LIST : net::Question<Packet_CG::CG_REFRESH_GACHA_TICKET_INFO_LIST> {
  // Chooses one page of tickets; the answer gives maxPageNum, which tells how far the client can
  // go on asking.
  int32_t reqPageNum = 0;
  void fields(auto&& f) { FIELDS(reqPageNum); }
};

struct P_CG_REFRESH_GACHA_MILEAGE_INFO_LIST : net::Question<Packet_CG::CG_REFRESH_GACHA_MILEAGE_INFO_LIST> {
  int32_t reqPageNum = 0;
  void fields(auto&& f) { FIELDS(reqPageNum); }
};

struct P_CG_REWARD_GACHA_MILEAGE : net::Request<Packet_CG::CG_REWARD_GACHA_MILEAGE> {
  // The mileage is picked out by type and group together, and selectPoint says which of its
  // rewards is wanted.
  int32_t gachaType = 0;
  int32_t gachaGroup = 0;
  int32_t selectPoint = 0;
  void fields(auto&& f) { FIELDS(gachaType, gachaGroup, selectPoint); }
};

struct P_CG_BUY_GACHA_MALL : net::Request<Packet_CG::CG_BUY_GACHA_MALL> {
  int64_t mallSeq = 0;
  int32_t productID = 0;
  // Ticket and count default to 0, so a purchase that sets only mallSeq and productID sends no
  // ticket.
  int32_t ticketID = 0;
  int32_t ticketCnt = 0;
  void fields(auto&& f) { FIELDS(mallSeq, productID, ticketID, ticketCnt); }
};

// Has no ticket number or count, unlike P_CG_BUY_GACHA_MALL; the mall entry and the product are
// all that the server is told.
struct P_CG_BUY_GACHA_MALL_BY_TICKET : net::Request<Packet_CG::CG_BUY_GACHA_MALL_BY_TICKET> {
  int64_t mallSeq = 0;
  int32_t productID = 0;
  void fields(auto&& f) { FIELDS(mallSeq, productID); }
};

struct P_CG_BOX_GACHA_SCHEDULE : net::Question<Packet_CG::CG_BOX_GACHA_SCHEDULE> {};

struct P_CG_REFRESH_BOX_GACHA_INFO : net::Question<Packet_CG::CG_REFRESH_BOX_GACHA_INFO> {};

struct P_CG_BOX_GACHA_RESET : net::Request<Packet_CG::CG_BOX_GACHA_RESET> {};

struct P_CG_BOX_GACHA_RUN : net::Request<Packet_CG::CG_BOX_GACHA_RUN> {
  int32_t gachaCount = 0;
  void fields(auto&& f) { FIELDS(gachaCount); }
};

struct P_GC_UPDATE_SELECT_GACHA_INFO : net::Message<Packet_GC::GC_UPDATE_SELECT_GACHA_INFO> {
  // The four answers about the selectable draw share this pair of result and record, so they can
  // be handled alike once the packet id has told them apart.
  int32_t _result = 0;
  USER_SELECT_GACHA_INFO _gachaInfo;
  void fields(auto&& f) { FIELDS(_result, _gachaInfo); }
};

struct P_GC_RUN_SELECT_GACHA : net::Message<Packet_GC::GC_RUN_SELECT_GACHA> {
  int32_t _result = 0;
  USER_SELECT_GACHA_INFO _gachaInfo;
  void fields(auto&& f) { FIELDS(_result, _gachaInfo); }
};

struct P_GC_REFRESH_SELECT_GACHA : net::Message<Packet_GC::GC_REFRESH_SELECT_GACHA> {
  int32_t _result = 0;
  USER_SELECT_GACHA_INFO _gachaInfo;
  void fields(auto&& f) { FIELDS(_result, _gachaInfo); }
};

struct P_GC_RECIEVE_FREE_SELECT_GACHA : net::Message<Packet_GC::GC_RECIEVE_FREE_SELECT_GACHA> {
  int32_t _result = 0;
  USER_SELECT_GACHA_INFO _gachaInfo;
  void fields(auto&& f) { FIELDS(_result, _gachaInfo); }
};

struct P_GC_BUY_GACHA_MALL_IMPRINT : net::Message<Packet_GC::GC_BUY_GACHA_MALL_IMPRINT> {
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_MALL_INFO userMallInfo;
  // Up to ten items fit in one answer. No count comes with them, so a draw of one still has ten
  // entries, of which nine must be recognised as unused.
  std::array<USER_ITEM_OTHER, 10> userItemInfo;
  USER_GACHA_TICKET_INFO gachaTicketInfo;
  USER_GACHA_MILEAGE_INFO gachaMileageInfo;
  void fields(auto&& f) {
    FIELDS(mallSeq, productID, walletInfo, userMallInfo, userItemInfo, gachaTicketInfo, gachaMileageInfo);
  }
};

struct P_GC_BUY_GACHA_MALL_CHARACTER : net::Message<Packet_GC::GC_BUY_GACHA_MALL_CHARACTER> {
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_MALL_INFO userMallInfo;
  // Same layout as the imprint answer except for the record type here, so a change to the members
  // around it has to be made in both.
  std::array<USER_ITEM_CHARACTER, 10> userItemInfo;
  USER_GACHA_TICKET_INFO gachaTicketInfo;
  USER_GACHA_MILEAGE_INFO gachaMileageInfo;
  void fields(auto&& f) {
    FIELDS(mallSeq, productID, walletInfo, userMallInfo, userItemInfo, gachaTicketInfo, gachaMileageInfo);
  }
};

struct P_GC_BUY_GACHA_MALL_SKILLCARD : net::Message<Packet_GC::GC_BUY_GACHA_MALL_SKILLCARD> {
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_MALL_INFO userMallInfo;
  std::array<USER_ITEM_SKILL, 10> userItemInfo;
  // Sized like userItemInfo; if the number of items in an answer changes, both arrays must change
  // together. The braces are needed to start the integers at 0.
  std::array<int32_t, 10> rareItemState{};
  USER_GACHA_TICKET_INFO gachaTicketInfo;
  USER_GACHA_MILEAGE_INFO gachaMileageInfo;
  void fields(auto&& f) {
    FIELDS(mallSeq, productID, walletInfo, userMallInfo, userItemInfo, rareItemState, gachaTicketInfo,
           gachaMileageInfo);
  }
};

struct P_GC_BUY_GACHA_MALL_GOODS : net::Message<Packet_GC::GC_BUY_GACHA_MALL_GOODS> {
  int64_t mallSeq = 0;
  int32_t productID = 0;
  // The two goods numbers are found only in this variant. They stand between productID and
  // walletInfo both here and in FIELDS, so the order differs from the other purchase answers.
  int32_t minRateGoodsId = 0;
  int32_t lowestGoodsId = 0;
  WALLET_INFO walletInfo;
  USER_MALL_INFO userMallInfo;
  std::array<USER_ITEM_GOODS, 10> userItemInfo;
  USER_GACHA_TICKET_INFO gachaTicketInfo;
  USER_GACHA_MILEAGE_INFO gachaMileageInfo;
  void fields(auto&& f) {
    FIELDS(mallSeq, productID, minRateGoodsId, lowestGoodsId, walletInfo, userMallInfo, userItemInfo,
           gachaTicketInfo, gachaMileageInfo);
  }
};

struct P_GC_BUY_GACHA_MALL_OTHER : net::Message<Packet_GC::GC_BUY_GACHA_MALL_OTHER> {
  int64_t mallSeq = 0;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  USER_MALL_INFO userMallInfo;
  // A single item and not an array of ten, and no ticket or mileage record follows. Code shared by
  // the purchase answers therefore cannot loop over userItemInfo or read those records here.
  USER_ITEM_OTHER userItemInfo;
  void fields(auto&& f) { FIELDS(mallSeq, productID, walletInfo, userMallInfo, userItemInfo); }
};

struct P_GC_BOX_GACHA_SCHEDULE : net::Message<Packet_GC::GC_BOX_GACHA_SCHEDULE> {
  // This is the schedule record, not the user's own one; the latter comes as USER_BOX_GACHA_INFO
  // in the next three answers.
  BOX_GACHA_INFO scheduleInfo;
  void fields(auto&& f) { FIELDS(scheduleInfo); }
};

struct P_GC_REFRESH_BOX_GACHA_INFO : net::Message<Packet_GC::GC_REFRESH_BOX_GACHA_INFO> {
  USER_BOX_GACHA_INFO info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_GC_BOX_GACHA_RUN : net::Message<Packet_GC::GC_BOX_GACHA_RUN> {
  // Running, resetting and refreshing bring the same complete record, so the client can replace
  // its copy after each instead of working out the change.
  USER_BOX_GACHA_INFO info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_GC_BOX_GACHA_RESET : net::Message<Packet_GC::GC_BOX_GACHA_RESET> {
  USER_BOX_GACHA_INFO info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_GC_REFRESH_GACHA_TICKET_INFO_LIST : net::Message<Packet_GC::GC_REFRESH_GACHA_TICKET_INFO_LIST> {
  int32_t reqPageNum = 0;
  int32_t maxPageNum = 0;
  // A page has 16 records: 20 tickets would take two pages, the second with 4 in use.
  std::array<USER_GACHA_TICKET_INFO, 16> productList;
  void fields(auto&& f) { FIELDS(reqPageNum, maxPageNum, productList); }
};

struct P_GC_REFRESH_GACHA_MILEAGE_INFO_LIST : net::Message<Packet_GC::GC_REFRESH_GACHA_MILEAGE_INFO_LIST> {
  int32_t reqPageNum = 0;
  int32_t maxPageNum = 0;
  std::array<USER_GACHA_MILEAGE_INFO, 16> productList;
  void fields(auto&& f) { FIELDS(reqPageNum, maxPageNum, productList); }
};

struct P_GC_REWARD_GACHA_MILEAGE : net::Message<Packet_GC::GC_REWARD_GACHA_MILEAGE> {
  // Only the one mileage record comes back, so the other entries of a list fetched earlier are not
  // touched by this answer.
  USER_GACHA_MILEAGE_INFO gachaMileageInfo;
  void fields(auto&& f) { FIELDS(gachaMileageInfo); }
};
