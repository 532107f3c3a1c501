// Memberships, subscriptions and VIP.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/membership_records.h"
#include "data/records/user_account.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

// Describes what a client asks about subscriptions, memberships and privileges, and the records
// that the server answers with. Each client message here has a server message of the same name,
// but nothing in the classes ties the two together; they have separate ids. `fields` gives the
// order of the bytes for reading and writing alike. Lists are arrays of fixed length without a
// count, so unused places are sent as well.
struct P_CG_REFRESH_STORE_SUBSCRIPTION : net::Question<Packet_CG::CG_REFRESH_STORE_SUBSCRIPTION> {};

struct P_CG_USE_VIP_PRIVILEGE : net::Request<Packet_CG::CG_USE_VIP_PRIVILEGE> {
  int32_t vipPrivilegeType = 0;
  void fields(auto&& f) { FIELDS(vipPrivilegeType); }
};

// The base is net::Claim and not net::Request as in the neighbours; from it the registry takes the
// kind of request and whether it is locked.
struct P_CG_SUBSCRIPTION_SKILLCARD_EQUIP : net::Claim<Packet_CG::CG_SUBSCRIPTION_SKILLCARD_EQUIP> {
  int32_t itemID = 0;
  void fields(auto&& f) { FIELDS(itemID); }
};

struct P_CG_REFRESH_MEMBERSHIP_SCHEDULE : net::Question<Packet_CG::CG_REFRESH_MEMBERSHIP_SCHEDULE> {};

struct P_CG_USER_MEMBERSHIP_INFO : net::Question<Packet_CG::CG_USER_MEMBERSHIP_INFO> {};

struct P_CG_USE_MEMBERSHIP_STAMP : net::Request<Packet_CG::CG_USE_MEMBERSHIP_STAMP> {};

struct P_GC_REFRESH_STORE_SUBSCRIPTION : net::Message<Packet_GC::GC_REFRESH_STORE_SUBSCRIPTION> {
  // Ten records come in any case. A receiver has to tell from a record itself whether it is in
  // use.
  std::array<USER_STORE_SUBSCRIPTION_INFO, 10> userStoreSubscription;
  void fields(auto&& f) { FIELDS(userStoreSubscription); }
};

struct P_GC_USE_VIP_PRIVILEGE : net::Message<Packet_GC::GC_USE_VIP_PRIVILEGE> {
  int32_t vipPrivilegeType = 0;
  int32_t minRateGoodsId = 0;
  int32_t lowestGoodsId = 0;
  std::array<int32_t, 10> rareItemState{};
  USER_PRIVILEGE_INFO privilegeInfo;
  // Three arrays of ten follow one another, so 30 item records come with every answer, whatever
  // kind of item it is about. rareItemState has ten places as well.
  std::array<USER_ITEM_CHARACTER, 10> userItemInfo_Character;
  std::array<USER_ITEM_SKILL, 10> userItemInfo_Skill;
  std::array<USER_ITEM_GOODS, 10> userItemInfo_goods;
  void fields(auto&& f) {
    FIELDS(vipPrivilegeType, minRateGoodsId, lowestGoodsId, rareItemState, privilegeInfo,
           userItemInfo_Character, userItemInfo_Skill, userItemInfo_goods);
  }
};

struct P_GC_SUBSCRIPTION_SKILLCARD_EQUIP : net::Message<Packet_GC::GC_SUBSCRIPTION_SKILLCARD_EQUIP> {
  USER_PRIVILEGE_INFO priviligeInfo;
  void fields(auto&& f) { FIELDS(priviligeInfo); }
};

struct P_GC_REFRESH_MEMBERSHIP_SCHEDULE : net::Message<Packet_GC::GC_REFRESH_MEMBERSHIP_SCHEDULE> {
  USER_MEMBERSHIP_SCHEDULE scheduleInfo;
  void fields(auto&& f) { FIELDS(scheduleInfo); }
};

struct P_GC_USER_MEMBERSHIP_INFO : net::Message<Packet_GC::GC_USER_MEMBERSHIP_INFO> {
  USER_MEMBERSHIP_INFO info;
  void fields(auto&& f) { FIELDS(info); }
};

// Carries the same record as P_GC_USER_MEMBERSHIP_INFO and differs from it only by the id, so a
// change to the record concerns both.
struct P_GC_USE_MEMBERSHIP_STAMP : net::Message<Packet_GC::GC_USE_MEMBERSHIP_STAMP> {
  USER_MEMBERSHIP_INFO membershipInfo;
  void fields(auto&& f) { FIELDS(membershipInfo); }
};
