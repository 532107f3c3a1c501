// Expeditions.
#pragma once

#include "data/records/expedition_records.h"
#include "data/records/item_base.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_EXPEDITION_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_EXPEDITION_INFO;
  P_CG_EXPEDITION_INFO() { type = ID; }
};

struct P_CG_EXPEDITION_DISPATCH : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_EXPEDITION_DISPATCH;
  P_CG_EXPEDITION_DISPATCH() { type = ID; }
};

struct P_CG_EXPEDITION_VS_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_EXPEDITION_VS_INFO;
  P_CG_EXPEDITION_VS_INFO() { type = ID; }
};

struct P_CG_EXPEDITION_COMPLETE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_EXPEDITION_COMPLETE;
  P_CG_EXPEDITION_COMPLETE() { type = ID; }
};

struct P_CG_EXPEDITION_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_EXPEDITION_REWARD;
  P_CG_EXPEDITION_REWARD() { type = ID; }
};

struct P_CG_EXPEDITION_EQUIP : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_EXPEDITION_EQUIP;
  P_CG_EXPEDITION_EQUIP() { type = ID; }
  USER_EXPEDITION_EQUIP_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_CG_REFRESH_EXPEDITION_SHOP_BUY_LIST : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_EXPEDITION_SHOP_BUY_LIST;
  P_CG_REFRESH_EXPEDITION_SHOP_BUY_LIST() { type = ID; }
  int32_t reqPageNum = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum);
  }
};

struct P_CG_BUY_EXPEDITION_SHOP : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_BUY_EXPEDITION_SHOP;
  P_CG_BUY_EXPEDITION_SHOP() { type = ID; }
  int32_t productID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(productID);
  }
};

struct P_CG_EXPEDITION_REDUCE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_EXPEDITION_REDUCE;
  P_CG_EXPEDITION_REDUCE() { type = ID; }
};

struct P_GC_EXPEDITION_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_EXPEDITION_INFO;
  USER_EXPEDITION_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_EXPEDITION_DISPATCH : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_EXPEDITION_DISPATCH;
  USER_EXPEDITION_INFO info;
  std::array<USER_EXPEDITION_VS_INFO, 5> vsInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info, vsInfo);
  }
};

struct P_GC_EXPEDITION_REWARD : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_EXPEDITION_REWARD;
  USER_EXPEDITION_INFO info;
  std::array<USER_EXPEDITION_VS_INFO, 5> vsInfo;
  REWARD_ITEM_INFO rewardItem;
  int32_t rewardRound = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info, vsInfo, rewardItem, rewardRound);
  }
};

struct P_GC_EXPEDITION_COMPLETE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_EXPEDITION_COMPLETE;
  USER_EXPEDITION_INFO info;
  std::array<USER_EXPEDITION_VS_INFO, 5> vsInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info, vsInfo);
  }
};

struct P_GC_EXPEDITION_VS_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_EXPEDITION_VS_INFO;
  std::array<USER_EXPEDITION_VS_INFO, 5> vsInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(vsInfo);
  }
};

struct P_GC_EXPEDITION_EQUIP : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_EXPEDITION_EQUIP;
  USER_EXPEDITION_EQUIP_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_REFRESH_EXPEDITION_SHOP_BUY_LIST : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_EXPEDITION_SHOP_BUY_LIST;
  int32_t reqPageNum = 0;
  int32_t maxPageNum = 0;
  std::array<USER_EXPEDITION_SHOP_INFO, 16> productList;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(reqPageNum, maxPageNum, productList);
  }
};

struct P_GC_BUY_EXPEDITION_SHOP : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_EXPEDITION_SHOP;
  USER_EXPEDITION_SHOP_INFO info;
  USER_ITEM_OTHER other;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info, other);
  }
};
