// The mailbox, and what is taken out of it.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/badge_records.h"
#include "data/records/lobby_events.h"
#include "data/records/mail_records.h"
#include "data/records/membership_records.h"
#include "data/records/pet_records.h"
#include "data/records/research_records.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

constexpr int32_t noRoomForPets = -600;  // the `errorValue` of a mail that is refused for that reason

struct P_GC_RECEIVE_MAIL_BADGE_TICKET : net::Message<Packet_GC::GC_RECEIVE_MAIL_BADGE_TICKET> {
  int64_t mailSeq = 0;
  int32_t quantity = 0;
  void fields(auto&& f) { FIELDS(mailSeq, quantity); }
};

struct P_GC_RECEIVE_MAIL_BADGE : net::Message<Packet_GC::GC_RECEIVE_MAIL_BADGE> {
  int64_t mailSeq = 0;
  BADGE::USER_BADGE updated_badge;
  void fields(auto&& f) { FIELDS(mailSeq, updated_badge); }
};

struct P_CG_USER_MAIL_LIST : net::Question<Packet_CG::CG_USER_MAIL_LIST> {
  int64_t lastSeq = 0;
  void fields(auto&& f) { FIELDS(lastSeq); }
};

struct P_CG_USER_SPOINT_LIST : net::Question<Packet_CG::CG_USER_SPOINT_LIST> {
  int64_t lastSeq = 0;
  void fields(auto&& f) { FIELDS(lastSeq); }
};

struct P_CG_RECEIVE_MAIL : net::Request<Packet_CG::CG_RECEIVE_MAIL> {
  USER_MAIL_INFO userMailInfo;
  std::array<int32_t, 5> selectIndex{};
  void fields(auto&& f) { FIELDS(userMailInfo, selectIndex); }
};

struct P_CG_RECEIVE_MAIL_SPOINT : net::Request<Packet_CG::CG_RECEIVE_MAIL_SPOINT> {
  USER_MAIL_SPOINT_INFO userMailSpointInfo;
  void fields(auto&& f) { FIELDS(userMailSpointInfo); }
};

struct P_CG_USER_MAIL_ETC_LIST : net::Question<Packet_CG::CG_USER_MAIL_ETC_LIST> {
  int32_t reqPageNum = 0;
  void fields(auto&& f) { FIELDS(reqPageNum); }
};

struct P_CG_RECEIVE_MAIL_ETC : net::Request<Packet_CG::CG_RECEIVE_MAIL_ETC> {
  int64_t mailSeq = -1;
  int32_t selectItemType = 0;
  int32_t selectItemID = 0;
  int64_t selectItemValue = 0;
  int64_t sendTime = 0;
  std::array<int32_t, 5> selectIndex{};
  void fields(auto&& f) {
    FIELDS(mailSeq, selectItemType, selectItemID, selectItemValue, sendTime, selectIndex);
  }
};

struct P_GC_RECEIVE_MAIL_PLAYBOX_KEY : net::Message<Packet_GC::GC_RECEIVE_MAIL_PLAYBOX_KEY> {
  int64_t mailSeq = 0;
  void fields(auto&& f) { FIELDS(mailSeq); }
};

struct P_GC_USER_MAIL_ETC_LIST : net::Message<Packet_GC::GC_USER_MAIL_ETC_LIST> {
  int32_t reqPageNum = 0;
  int32_t maxPageNum = 0;
  std::array<USER_MAIL_ETC_INFO, 20> info;
  void fields(auto&& f) { FIELDS(reqPageNum, maxPageNum, info); }
};

struct P_GC_RECEIVE_MAIL_ETC : net::Message<Packet_GC::GC_RECEIVE_MAIL_ETC> {
  int64_t mailSeq = 0;
  USER_MAIL_ETC_INFO userMail;
  void fields(auto&& f) { FIELDS(mailSeq, userMail); }
};

struct P_GC_RECEIVE_MAIL_IMPRINT_TICKET : net::Message<Packet_GC::GC_RECEIVE_MAIL_IMPRINT_TICKET> {
  int64_t mailSeq = 0;
  std::array<USER_ITEM_OTHER, 10> createItem;
  std::array<USER_ITEM_OTHER, 10> updateItem;
  void fields(auto&& f) { FIELDS(mailSeq, createItem, updateItem); }
};

struct P_GC_RECEIVE_MAIL_MEMBERSHIP_POINT : net::Message<Packet_GC::GC_RECEIVE_MAIL_MEMBERSHIP_POINT> {
  int64_t mailSeq = 0;
  USER_MEMBERSHIP_INFO membershipInfo;
  void fields(auto&& f) { FIELDS(mailSeq, membershipInfo); }
};

struct P_GC_USER_MAIL_LIST : net::Message<Packet_GC::GC_USER_MAIL_LIST> {
  int32_t maxCount = 0;
  std::array<USER_MAIL_INFO, 20> mailList;
  void fields(auto&& f) { FIELDS(maxCount, mailList); }
};

struct P_GC_USER_SPOINT_LIST : net::Message<Packet_GC::GC_USER_SPOINT_LIST> {
  int32_t maxCount = 0;
  std::array<USER_MAIL_SPOINT_INFO, 20> mailList;
  void fields(auto&& f) { FIELDS(maxCount, mailList); }
};

struct P_GC_RECEIVE_MAIL_CHARACTER : net::Message<Packet_GC::GC_RECEIVE_MAIL_CHARACTER> {
  int64_t mailSeq = 0;
  int32_t itemInfoIDFromTicket = 0;
  bool isInventory = false;
  std::array<USER_ITEM_CHARACTER, 10> userItemInfo;
  USER_ITEM_OTHER userItemMasteryInfo;
  void fields(auto&& f) {
    FIELDS(mailSeq, itemInfoIDFromTicket, isInventory, userItemInfo, userItemMasteryInfo);
  }
};

struct P_GC_RECEIVE_MAIL_SKILLCARD : net::Message<Packet_GC::GC_RECEIVE_MAIL_SKILLCARD> {
  int64_t mailSeq = 0;
  int32_t itemInfoIDFromTicket = 0;
  bool isInventory = false;
  std::array<USER_ITEM_SKILL, 10> userItemInfo;
  std::array<int32_t, 10> rareItemState{};
  void fields(auto&& f) { FIELDS(mailSeq, itemInfoIDFromTicket, isInventory, userItemInfo, rareItemState); }
};

struct P_GC_RECEIVE_MAIL_RANDOMBOX : net::Message<Packet_GC::GC_RECEIVE_MAIL_RANDOMBOX> {
  int64_t mailSeq = 0;
  bool isInventory = false;
  std::array<std::array<USER_MAIL_INFO, 5>, 10> userMailInfo;
  void fields(auto&& f) { FIELDS(mailSeq, isInventory, userMailInfo); }
};

struct P_GC_RECEIVE_MAIL_SELECTBOX : net::Message<Packet_GC::GC_RECEIVE_MAIL_SELECTBOX> {
  int64_t mailSeq = 0;
  bool isInventory = false;
  std::array<USER_MAIL_INFO, 5> userMailInfo;
  void fields(auto&& f) { FIELDS(mailSeq, isInventory, userMailInfo); }
};

struct P_GC_RECEIVE_MAIL_OTHER : net::Message<Packet_GC::GC_RECEIVE_MAIL_OTHER> {
  int64_t mailSeq = 0;
  bool isInventory = false;
  int32_t createResult = 0;
  USER_ITEM_OTHER userItemInfo;
  void fields(auto&& f) { FIELDS(mailSeq, isInventory, createResult, userItemInfo); }
};

struct P_GC_RECEIVE_MAIL_WALLET : net::Message<Packet_GC::GC_RECEIVE_MAIL_WALLET> {
  int64_t mailSeq = 0;
  bool isInventory = false;
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(mailSeq, isInventory, walletInfo); }
};

struct P_GC_RECEIVE_MAIL_SPOINT : net::Message<Packet_GC::GC_RECEIVE_MAIL_SPOINT> {
  int64_t mailSeq = 0;
  bool isInventory = false;
  WALLET_INFO walletInfo;
  void fields(auto&& f) { FIELDS(mailSeq, isInventory, walletInfo); }
};

struct P_GC_RECEIVE_MAIL_GOODS : net::Message<Packet_GC::GC_RECEIVE_MAIL_GOODS> {
  int64_t mailSeq = 0;
  bool isInventory = false;
  int32_t minRateGoodsId = 0;
  int32_t lowestGoodsId = 0;
  std::array<USER_ITEM_GOODS, 10> userItemInfo;
  void fields(auto&& f) { FIELDS(mailSeq, isInventory, minRateGoodsId, lowestGoodsId, userItemInfo); }
};

struct P_GC_RECEIVE_MAIL_TIMEBOX : net::Message<Packet_GC::GC_RECEIVE_MAIL_TIMEBOX> {
  int64_t mailSeq = 0;
  bool isInventory = false;
  int32_t createResult = 0;
  std::array<USER_ITEM_OTHER, 10> userItemInfo;
  void fields(auto&& f) { FIELDS(mailSeq, isInventory, createResult, userItemInfo); }
};

struct P_GC_RECEIVE_MAIL_SKILLENCHANT_MATERIAL
    : net::Message<Packet_GC::GC_RECEIVE_MAIL_SKILLENCHANT_MATERIAL> {
  int64_t mailSeq = 0;
  bool isInventory = false;
  int32_t createResult = 0;
  std::array<USER_ITEM_OTHER, 10> userItemInfo;
  void fields(auto&& f) { FIELDS(mailSeq, isInventory, createResult, userItemInfo); }
};

struct P_GC_RECEIVE_MAIL_USER_EXP : net::Message<Packet_GC::GC_RECEIVE_MAIL_USER_EXP> {
  int64_t mailSeq = 0;
  USER_INFO userInfo;
  void fields(auto&& f) { FIELDS(mailSeq, userInfo); }
};

struct P_GC_RECEIVE_MAIL_MATCHING_CARD_POINT : net::Message<Packet_GC::GC_RECEIVE_MAIL_MATCHING_CARD_POINT> {
  int64_t mailSeq = 0;
  USER_MATCHING_CARD_INFO matchingCardInfo;
  void fields(auto&& f) { FIELDS(mailSeq, matchingCardInfo); }
};

struct P_GC_RECEIVE_MAIL_USER_GAMBLER_EXP : net::Message<Packet_GC::GC_RECEIVE_MAIL_USER_GAMBLER_EXP> {
  int64_t mailSeq = 0;
  void fields(auto&& f) { FIELDS(mailSeq); }
};

struct P_GC_RECEIVE_MAIL_GACHA_TICKET : net::Message<Packet_GC::GC_RECEIVE_MAIL_GACHA_TICKET> {
  int64_t mailSeq = 0;
  USER_GACHA_TICKET_INFO gachaInfo;
  void fields(auto&& f) { FIELDS(mailSeq, gachaInfo); }
};

struct P_GC_RECEIVE_MAIL_LANDMARK : net::Message<Packet_GC::GC_RECEIVE_MAIL_LANDMARK> {
  int64_t mailSeq = 0;
  USER_ITEM_LANDMARK userItemInfo;
  void fields(auto&& f) { FIELDS(mailSeq, userItemInfo); }
};

struct P_GC_RECEIVE_MAIL_CAPSULE : net::Message<Packet_GC::GC_RECEIVE_MAIL_CAPSULE> {
  int64_t mailSeq = 0;
  USER_RESEARCH_CAPSULE capsule;
  void fields(auto&& f) { FIELDS(mailSeq, capsule); }
};

struct P_GC_RECEIVE_MAIL_PET : net::Message<Packet_GC::GC_RECEIVE_MAIL_PET> {
  int64_t mailSeq = 0;
  bool isInventory = false;
  USER_PET_INFO userPetInfo;
  void fields(auto&& f) { FIELDS(mailSeq, isInventory, userPetInfo); }
};

struct P_GC_RECEIVE_WORLD_RUN_POWER : net::Message<Packet_GC::GC_RECEIVE_WORLD_RUN_POWER> {
  int64_t mailSeq = 0;
  int32_t changePowerCount = 0;
  int64_t powerChargeTime = 0;
  int32_t powerCount = 0;  // now
  void fields(auto&& f) { FIELDS(mailSeq, changePowerCount, powerChargeTime, powerCount); }
};
