// Expeditions.
#pragma once

#include "data/records/expedition_records.h"
#include "data/records/item_base.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Carries a player's expedition between client and server: reading it, sending it out, finishing
// it, collecting the reward and buying in its shop. A P_CG_ struct is what the client sends and a
// P_GC_ struct what the server sends, and question and answer are paired by name. Where a struct
// has members, fields hands them to the visitor f, so a member that FIELDS does not list stays
// unseen by it.
struct P_CG_EXPEDITION_INFO : net::Question<Packet_CG::CG_EXPEDITION_INFO> {};

struct P_CG_EXPEDITION_DISPATCH : net::Request<Packet_CG::CG_EXPEDITION_DISPATCH> {};

struct P_CG_EXPEDITION_VS_INFO : net::Question<Packet_CG::CG_EXPEDITION_VS_INFO> {};

struct P_CG_EXPEDITION_COMPLETE : net::Claim<Packet_CG::CG_EXPEDITION_COMPLETE> {};

struct P_CG_EXPEDITION_REWARD : net::Claim<Packet_CG::CG_EXPEDITION_REWARD> {};

struct P_CG_EXPEDITION_EQUIP : net::Report<Packet_CG::CG_EXPEDITION_EQUIP> {
  USER_EXPEDITION_EQUIP_INFO info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_CG_REFRESH_EXPEDITION_SHOP_BUY_LIST : net::Question<Packet_CG::CG_REFRESH_EXPEDITION_SHOP_BUY_LIST> {
  // The answer has a reqPageNum too, so a page that arrives can be matched to the page asked for.
  int32_t reqPageNum = 0;
  void fields(auto&& f) { FIELDS(reqPageNum); }
};

struct P_CG_BUY_EXPEDITION_SHOP : net::Request<Packet_CG::CG_BUY_EXPEDITION_SHOP> {
  int32_t productID = 0;
  void fields(auto&& f) { FIELDS(productID); }
};

struct P_CG_EXPEDITION_REDUCE : net::Request<Packet_CG::CG_EXPEDITION_REDUCE> {};

struct P_GC_EXPEDITION_INFO : net::Message<Packet_GC::GC_EXPEDITION_INFO> {
  USER_EXPEDITION_INFO info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_GC_EXPEDITION_DISPATCH : net::Message<Packet_GC::GC_EXPEDITION_DISPATCH> {
  USER_EXPEDITION_INFO info;
  // There are five entries whatever the content, and no count beside them, so a reader has to tell
  // unused ones by what they hold.
  std::array<USER_EXPEDITION_VS_INFO, 5> vsInfo;
  void fields(auto&& f) { FIELDS(info, vsInfo); }
};

struct P_GC_EXPEDITION_REWARD : net::Message<Packet_GC::GC_EXPEDITION_REWARD> {
  USER_EXPEDITION_INFO info;
  std::array<USER_EXPEDITION_VS_INFO, 5> vsInfo;
  // The reward and its round are what this answer adds to the info and vsInfo of the dispatch and
  // completion answers.
  REWARD_ITEM_INFO rewardItem;
  int32_t rewardRound = 0;
  void fields(auto&& f) { FIELDS(info, vsInfo, rewardItem, rewardRound); }
};

struct P_GC_EXPEDITION_COMPLETE : net::Message<Packet_GC::GC_EXPEDITION_COMPLETE> {
  USER_EXPEDITION_INFO info;
  std::array<USER_EXPEDITION_VS_INFO, 5> vsInfo;
  void fields(auto&& f) { FIELDS(info, vsInfo); }
};

struct P_GC_EXPEDITION_VS_INFO : net::Message<Packet_GC::GC_EXPEDITION_VS_INFO> {
  std::array<USER_EXPEDITION_VS_INFO, 5> vsInfo;
  void fields(auto&& f) { FIELDS(vsInfo); }
};

struct P_GC_EXPEDITION_EQUIP : net::Message<Packet_GC::GC_EXPEDITION_EQUIP> {
  USER_EXPEDITION_EQUIP_INFO info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_GC_REFRESH_EXPEDITION_SHOP_BUY_LIST : net::Message<Packet_GC::GC_REFRESH_EXPEDITION_SHOP_BUY_LIST> {
  int32_t reqPageNum = 0;
  int32_t maxPageNum = 0;
  // One page has 16 slots, so 40 entries would need three pages, filled with 16, 16 and 8.
  std::array<USER_EXPEDITION_SHOP_INFO, 16> productList;
  void fields(auto&& f) { FIELDS(reqPageNum, maxPageNum, productList); }
};

struct P_GC_BUY_EXPEDITION_SHOP : net::Message<Packet_GC::GC_BUY_EXPEDITION_SHOP> {
  USER_EXPEDITION_SHOP_INFO info;
  USER_ITEM_OTHER other;
  void fields(auto&& f) { FIELDS(info, other); }
};
