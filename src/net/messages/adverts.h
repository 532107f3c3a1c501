// Adverts that pay, and the offers that are unlocked by watching one.
#pragma once

#include "data/records/user_advertising.h"
#include "data/records/user_items.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct USER_AD_INFO {
  int32_t presetid = 0;
  int64_t cooltime = 0;
  int64_t resettime = 0;
  void fields(auto&& f) { FIELDS(presetid, cooltime, resettime); }
};

struct USER_AD_MISSION_INFO {
  int32_t id = 0;
  int64_t viewCount = 0;
  int32_t openCount = 0;
  int32_t buyCount = 0;
  void fields(auto&& f) { FIELDS(id, viewCount, openCount, buyCount); }
};

struct P_CG_ADVERTISING_LIST : net::Question<Packet_CG::CG_ADVERTISING_LIST> {
  int32_t reqPageNum = 0;
  void fields(auto&& f) { FIELDS(reqPageNum); }
};

struct P_CG_AD_MISSION_LIST : net::Question<Packet_CG::CG_AD_MISSION_LIST> {
  int32_t reqPageNum = 0;
  void fields(auto&& f) { FIELDS(reqPageNum); }
};

struct P_CG_USE_ADVERTISING : net::Request<Packet_CG::CG_USE_ADVERTISING> {
  int32_t advertisingType = 0;
  int32_t advertisingValue = 0;
  void fields(auto&& f) { FIELDS(advertisingType, advertisingValue); }
};

struct P_CG_AD_MISSION_VIEW : net::Report<Packet_CG::CG_AD_MISSION_VIEW> {
  int32_t id = 0;
  int64_t value = 0;
  void fields(auto&& f) { FIELDS(id, value); }
};

struct P_CG_AD_MISSION_BUY : net::Request<Packet_CG::CG_AD_MISSION_BUY> {
  int32_t id = 0;
  int32_t watching = 0;
  void fields(auto&& f) { FIELDS(id, watching); }
};

struct P_CG_AD_MISSION_OPEN : net::Report<Packet_CG::CG_AD_MISSION_OPEN> {
  int32_t id = 0;
  void fields(auto&& f) { FIELDS(id); }
};

struct P_GC_ADVERTISING_LIST : net::Message<Packet_GC::GC_ADVERTISING_LIST> {
  int32_t reqPageNum = 0;
  int32_t maxPageNum = 0;
  std::array<USER_ADVERTISING_INFO, 16> list;
  void fields(auto&& f) { FIELDS(reqPageNum, maxPageNum, list); }
};

struct P_GC_AD_MISSION_LIST : net::Message<Packet_GC::GC_AD_MISSION_LIST> {
  int32_t reqPageNum = 0;
  int32_t maxPageNum = 0;
  USER_AD_INFO info;
  std::array<USER_AD_MISSION_INFO, 16> list;
  void fields(auto&& f) { FIELDS(reqPageNum, maxPageNum, info, list); }
};

struct P_GC_USE_ADVERTISING : net::Message<Packet_GC::GC_USE_ADVERTISING> {
  int32_t advertisingType = 0;
  USER_ADVERTISING_INFO userAdvertisingInfo;
  int64_t miniGameChargePlayTime = 0;
  USER_ITEM_CHARACTER userItemInfo;
  int64_t deleteCharacterSeq = 0;
  int64_t deleteMissionSeq = 0;
  int64_t createMissionSeq = 0;
  int32_t decreaseBadgeID = 0;
  int32_t createBadgeID = 0;
  int32_t createBadgeQuantity = 0;
  int32_t createBadgeSeason = 0;
  int64_t weekMissionSeq = 0;
  int32_t adLevelup = 0;
  void fields(auto&& f) {
    FIELDS(advertisingType, userAdvertisingInfo, miniGameChargePlayTime, userItemInfo, deleteCharacterSeq,
           deleteMissionSeq, createMissionSeq, decreaseBadgeID, createBadgeID, createBadgeQuantity,
           createBadgeSeason, weekMissionSeq, adLevelup);
  }
};

struct P_GC_AD_MISSION_VIEW : net::Message<Packet_GC::GC_AD_MISSION_VIEW> {
  USER_AD_MISSION_INFO info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_GC_AD_MISSION_BUY : net::Message<Packet_GC::GC_AD_MISSION_BUY> {
  int64_t coolTime = 0;
  USER_AD_MISSION_INFO info;
  void fields(auto&& f) { FIELDS(coolTime, info); }
};

struct P_GC_AD_MISSION_OPEN : net::Message<Packet_GC::GC_AD_MISSION_OPEN> {
  USER_AD_MISSION_INFO info;
  void fields(auto&& f) { FIELDS(info); }
};

struct P_GC_UPDATE_ADVERTISING : net::Message<Packet_GC::GC_UPDATE_ADVERTISING, P_GC_USE_ADVERTISING> {};
