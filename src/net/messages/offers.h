// Packages and offers that come by themselves.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/mail_records.h"
#include "data/records/mall_records.h"
#include "data/records/user_account.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_USER_POPUPSTORE_LIST : net::Question<Packet_CG::CG_USER_POPUPSTORE_LIST> {
  int32_t lastID = 0;
  void fields(auto&& f) { FIELDS(lastID); }
};

struct P_CG_USER_ENABLE_POPUPSTORE : net::Note<Packet_CG::CG_USER_ENABLE_POPUPSTORE> {
  int32_t popupstoreID = 0;
  void fields(auto&& f) { FIELDS(popupstoreID); }
};

struct P_CG_USER_DISABLE_POPUPSTORE : net::Request<Packet_CG::CG_USER_DISABLE_POPUPSTORE> {
  int32_t popupstoreID = 0;
  void fields(auto&& f) { FIELDS(popupstoreID); }
};

struct P_CG_USER_DISABLE_SMART_POPUPSTORE : net::Request<Packet_CG::CG_USER_DISABLE_SMART_POPUPSTORE> {
  int32_t popupstoreID = 0;
  void fields(auto&& f) { FIELDS(popupstoreID); }
};

struct P_CG_USER_SMART_POPUPSTORE_INFO : net::Question<Packet_CG::CG_USER_SMART_POPUPSTORE_INFO> {};

struct P_CG_UPDATE_IAP_INFO : net::Question<Packet_CG::CG_UPDATE_IAP_INFO> {};

struct P_CG_BUY_ITEM_PACKAGE : net::Request<Packet_CG::CG_BUY_ITEM_PACKAGE> {
  int32_t productID = 0;
  void fields(auto&& f) { FIELDS(productID); }
};

struct P_CG_INIT_START_PACKAGE_POPUP : net::Request<Packet_CG::CG_INIT_START_PACKAGE_POPUP> {};

struct P_GC_USER_SMART_POPUPSTORE_INFO : net::Message<Packet_GC::GC_USER_SMART_POPUPSTORE_INFO> {
  USER_SMART_POPUPSTORE_INFO popupstoreInfo;
  void fields(auto&& f) { FIELDS(popupstoreInfo); }
};

struct P_GC_UPDATE_USER_SMART_POPUPSTORE_INFO
    : net::Message<Packet_GC::GC_UPDATE_USER_SMART_POPUPSTORE_INFO> {
  USER_SMART_POPUPSTORE_INFO popupstoreInfo;
  void fields(auto&& f) { FIELDS(popupstoreInfo); }
};

struct P_GC_INIT_START_PACKAGE_POPUP : net::Message<Packet_GC::GC_INIT_START_PACKAGE_POPUP> {
  USER_PRIVILEGE_INFO privilegeInfo;
  void fields(auto&& f) { FIELDS(privilegeInfo); }
};

struct P_GC_BUY_ITEM_PACKAGE : net::Message<Packet_GC::GC_BUY_ITEM_PACKAGE> {
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  std::array<USER_MAIL_INFO, 6> userMailInfo;
  USER_PRIVILEGE_INFO privilegeInfo;
  void fields(auto&& f) { FIELDS(productID, walletInfo, userMailInfo, privilegeInfo); }
};

struct P_GC_UPDATE_IAP_INFO : net::Message<Packet_GC::GC_UPDATE_IAP_INFO> {
  USER_PRIVILEGE_INFO privilegeInfo;
  USER_INAPP_INFO inAppInfo;
  void fields(auto&& f) { FIELDS(privilegeInfo, inAppInfo); }
};

struct P_GC_USER_POPUPSTORE : net::Message<Packet_GC::GC_USER_POPUPSTORE> {
  int32_t popupstoreID = 0;
  void fields(auto&& f) { FIELDS(popupstoreID); }
};

struct P_GC_USER_POPUPSTORE_LIST : net::Message<Packet_GC::GC_USER_POPUPSTORE_LIST> {
  std::array<USER_POPUPSTORE_INFO, 20> popupstoreInfos;
  int32_t count = 0;
  void fields(auto&& f) { FIELDS(popupstoreInfos, count); }
};
