// The powder mall.
#pragma once

#include "data/records/mail_records.h"
#include "data/records/mall_records.h"
#include "data/records/user_account.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_REFRESH_POWDER_MALL : net::Request<Packet_CG::CG_REFRESH_POWDER_MALL> {
  bool isDayChanged = false;
  void fields(auto&& f) { FIELDS(isDayChanged); }
};

struct P_CG_BUY_SLOT_POWDER_MALL : net::Request<Packet_CG::CG_BUY_SLOT_POWDER_MALL> {
  int32_t slotIndex = 0;
  void fields(auto&& f) { FIELDS(slotIndex); }
};

struct P_CG_BUY_ITEM_POWDER_MALL : net::Request<Packet_CG::CG_BUY_ITEM_POWDER_MALL> {
  int32_t slotIndex = 0;
  int32_t probIndex = 0;
  int32_t itemIndex = 0;
  void fields(auto&& f) { FIELDS(slotIndex, probIndex, itemIndex); }
};

struct P_GC_REFRESH_POWDER_MALL : net::Message<Packet_GC::GC_REFRESH_POWDER_MALL> {
  WALLET_INFO userWalletInfo;
  USER_POWDER_MALL_INFO userPowderMallInfo;
  void fields(auto&& f) { FIELDS(userWalletInfo, userPowderMallInfo); }
};

struct P_GC_BUY_SLOT_POWDER_MALL : net::Message<Packet_GC::GC_BUY_SLOT_POWDER_MALL> {
  int32_t slotIndex = 0;
  WALLET_INFO userWalletInfo;
  USER_POWDER_MALL_INFO userPowderMallInfo;
  void fields(auto&& f) { FIELDS(slotIndex, userWalletInfo, userPowderMallInfo); }
};

struct P_GC_BUY_ITEM_POWDER_MALL : net::Message<Packet_GC::GC_BUY_ITEM_POWDER_MALL> {
  int32_t slotIndex = 0;
  WALLET_INFO userWalletInfo;
  USER_POWDER_MALL_INFO userPowderMallInfo;
  USER_MAIL_INFO userMailInfo;
  void fields(auto&& f) { FIELDS(slotIndex, userWalletInfo, userPowderMallInfo, userMailInfo); }
};
