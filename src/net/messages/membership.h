// Memberships, subscriptions and VIP.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/membership_records.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_REFRESH_STORE_SUBSCRIPTION : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_STORE_SUBSCRIPTION;
  P_CG_REFRESH_STORE_SUBSCRIPTION() { type = ID; }
};

struct P_CG_USE_VIP_PRIVILEGE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USE_VIP_PRIVILEGE;
  P_CG_USE_VIP_PRIVILEGE() { type = ID; }
  int32_t vipPrivilegeType = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(vipPrivilegeType);
  }
};

struct P_CG_SUBSCRIPTION_SKILLCARD_EQUIP : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_SUBSCRIPTION_SKILLCARD_EQUIP;
  P_CG_SUBSCRIPTION_SKILLCARD_EQUIP() { type = ID; }
  int32_t itemID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(itemID);
  }
};

struct P_CG_REFRESH_MEMBERSHIP_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_REFRESH_MEMBERSHIP_SCHEDULE;
  P_CG_REFRESH_MEMBERSHIP_SCHEDULE() { type = ID; }
};

struct P_CG_USER_MEMBERSHIP_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USER_MEMBERSHIP_INFO;
  P_CG_USER_MEMBERSHIP_INFO() { type = ID; }
};

struct P_CG_USE_MEMBERSHIP_STAMP : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USE_MEMBERSHIP_STAMP;
  P_CG_USE_MEMBERSHIP_STAMP() { type = ID; }
};

struct P_GC_REFRESH_STORE_SUBSCRIPTION : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_STORE_SUBSCRIPTION;
  std::array<USER_STORE_SUBSCRIPTION_INFO, 10> userStoreSubscription;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(userStoreSubscription);
  }
};

struct P_GC_USE_VIP_PRIVILEGE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USE_VIP_PRIVILEGE;
  int32_t vipPrivilegeType = 0;
  int32_t minRateGoodsId = 0;
  int32_t lowestGoodsId = 0;
  std::array<int32_t, 10> rareItemState{};
  USER_PRIVILEGE_INFO privilegeInfo;
  std::array<USER_ITEM_CHARACTER, 10> userItemInfo_Character;
  std::array<USER_ITEM_SKILL, 10> userItemInfo_Skill;
  std::array<USER_ITEM_GOODS, 10> userItemInfo_goods;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(vipPrivilegeType, minRateGoodsId, lowestGoodsId, rareItemState, privilegeInfo,
           userItemInfo_Character, userItemInfo_Skill, userItemInfo_goods);
  }
};

struct P_GC_SUBSCRIPTION_SKILLCARD_EQUIP : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_SUBSCRIPTION_SKILLCARD_EQUIP;
  USER_PRIVILEGE_INFO priviligeInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(priviligeInfo);
  }
};

struct P_GC_REFRESH_MEMBERSHIP_SCHEDULE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_REFRESH_MEMBERSHIP_SCHEDULE;
  USER_MEMBERSHIP_SCHEDULE scheduleInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(scheduleInfo);
  }
};

struct P_GC_USER_MEMBERSHIP_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USER_MEMBERSHIP_INFO;
  USER_MEMBERSHIP_INFO info;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(info);
  }
};

struct P_GC_USE_MEMBERSHIP_STAMP : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USE_MEMBERSHIP_STAMP;
  USER_MEMBERSHIP_INFO membershipInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(membershipInfo);
  }
};
