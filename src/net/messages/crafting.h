// Collections and crafting.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/mail_records.h"
#include "data/records/mission_records.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_USE_MAKE_ITEM : net::Request<Packet_CG::CG_USE_MAKE_ITEM> {
  data::Text<32> index;
  int32_t orderIndex = 0;
  std::array<std::array<USE_MAKE_ITEM_PARTS, 30>, 10> info;
  void fields(auto&& f) { FIELDS(index, orderIndex, info); }
};

struct P_CG_USER_MAKE_ITEM_LIST : net::Question<Packet_CG::CG_USER_MAKE_ITEM_LIST> {
  int64_t lastSeq = 0;
  void fields(auto&& f) { FIELDS(lastSeq); }
};

struct P_CG_USE_COLLECT_ITEM : net::Request<Packet_CG::CG_USE_COLLECT_ITEM> {
  int32_t id = 0;
  int64_t itemSeq = 0;
  void fields(auto&& f) { FIELDS(id, itemSeq); }
};

struct P_CG_COLLECT_ITEM_LIST : net::Question<Packet_CG::CG_COLLECT_ITEM_LIST> {
  int32_t reqPageNum = 0;
  void fields(auto&& f) { FIELDS(reqPageNum); }
};

struct P_CG_USE_MAKE_SKILLCARD_RANKER_EDITION
    : net::Request<Packet_CG::CG_USE_MAKE_SKILLCARD_RANKER_EDITION> {
  int64_t skillcardSeq = 0;
  int64_t consumeItemSeq = 0;
  void fields(auto&& f) { FIELDS(skillcardSeq, consumeItemSeq); }
};

struct P_CG_USE_MAKE_GOODS_RANKER_EDITION : net::Request<Packet_CG::CG_USE_MAKE_GOODS_RANKER_EDITION> {
  int64_t goodsSeq = 0;
  int64_t consumeItemSeq = 0;
  void fields(auto&& f) { FIELDS(goodsSeq, consumeItemSeq); }
};

struct P_GC_USE_MAKE_ITEM : net::Message<Packet_GC::GC_USE_MAKE_ITEM> {
  WALLET_INFO userWalletInfo;
  USER_MAKE_ITEM_INFO userMakeItemInfo;
  std::array<std::array<USE_MAKE_ITEM_PARTS, 30>, 10> info;
  USER_MAIL_INFO userMailInfo;
  USER_MAIL_INFO bonusUserMailInfo;
  void fields(auto&& f) { FIELDS(userWalletInfo, userMakeItemInfo, info, userMailInfo, bonusUserMailInfo); }
};

struct P_GC_USER_MAKE_ITEM_LIST : net::Message<Packet_GC::GC_USER_MAKE_ITEM_LIST> {
  int32_t maxCount = 0;
  std::array<USER_MAKE_ITEM_INFO, 20> itemlList;
  void fields(auto&& f) { FIELDS(maxCount, itemlList); }
};

struct P_GC_USE_COLLECT_ITEM : net::Message<Packet_GC::GC_USE_COLLECT_ITEM> {
  int32_t id = 0;
  void fields(auto&& f) { FIELDS(id); }
};

struct P_GC_COLLECT_ITEM_LIST : net::Message<Packet_GC::GC_COLLECT_ITEM_LIST> {
  int32_t reqPageNum = 0;
  int32_t maxPageNum = 0;
  std::array<USER_COLLECT_ITEM_INFO, 16> itemList;
  void fields(auto&& f) { FIELDS(reqPageNum, maxPageNum, itemList); }
};

struct P_GC_USE_MAKE_SKILLCARD_RANKER_EDITION
    : net::Message<Packet_GC::GC_USE_MAKE_SKILLCARD_RANKER_EDITION> {
  USER_ITEM_SKILL skillcard;
  USER_ITEM_OTHER consumedItem;
  void fields(auto&& f) { FIELDS(skillcard, consumedItem); }
};

struct P_GC_USE_MAKE_GOODS_RANKER_EDITION : net::Message<Packet_GC::GC_USE_MAKE_GOODS_RANKER_EDITION> {
  USER_ITEM_GOODS goods;
  USER_ITEM_GOODS consumedItem;
  void fields(auto&& f) { FIELDS(goods, consumedItem); }
};
