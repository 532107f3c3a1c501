// Packages and offers that come by themselves.
#pragma once

#include "data/records/account_progress.h"
#include "data/records/mail_records.h"
#include "data/records/mall_records.h"
#include "data/records/user_account.h"
#include "net/messages/packet_base.h"
#include "net/messages/packet_ids.h"

struct P_CG_USER_POPUPSTORE_LIST : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USER_POPUPSTORE_LIST;
  P_CG_USER_POPUPSTORE_LIST() { type = ID; }
  int32_t lastID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(lastID);
  }
};

struct P_CG_USER_ENABLE_POPUPSTORE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USER_ENABLE_POPUPSTORE;
  P_CG_USER_ENABLE_POPUPSTORE() { type = ID; }
  int32_t popupstoreID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(popupstoreID);
  }
};

struct P_CG_USER_DISABLE_POPUPSTORE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USER_DISABLE_POPUPSTORE;
  P_CG_USER_DISABLE_POPUPSTORE() { type = ID; }
  int32_t popupstoreID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(popupstoreID);
  }
};

struct P_CG_USER_DISABLE_SMART_POPUPSTORE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USER_DISABLE_SMART_POPUPSTORE;
  P_CG_USER_DISABLE_SMART_POPUPSTORE() { type = ID; }
  int32_t popupstoreID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(popupstoreID);
  }
};

struct P_CG_USER_SMART_POPUPSTORE_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_USER_SMART_POPUPSTORE_INFO;
  P_CG_USER_SMART_POPUPSTORE_INFO() { type = ID; }
};

struct P_CG_UPDATE_IAP_INFO : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_UPDATE_IAP_INFO;
  P_CG_UPDATE_IAP_INFO() { type = ID; }
};

struct P_CG_BUY_ITEM_PACKAGE : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_BUY_ITEM_PACKAGE;
  P_CG_BUY_ITEM_PACKAGE() { type = ID; }
  int32_t productID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(productID);
  }
};

struct P_CG_INIT_START_PACKAGE_POPUP : PACKET_BASE {
  static constexpr int ID = Packet_CG::CG_INIT_START_PACKAGE_POPUP;
  P_CG_INIT_START_PACKAGE_POPUP() { type = ID; }
};

struct P_GC_USER_SMART_POPUPSTORE_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USER_SMART_POPUPSTORE_INFO;
  USER_SMART_POPUPSTORE_INFO popupstoreInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(popupstoreInfo);
  }
};

struct P_GC_UPDATE_USER_SMART_POPUPSTORE_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_UPDATE_USER_SMART_POPUPSTORE_INFO;
  USER_SMART_POPUPSTORE_INFO popupstoreInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(popupstoreInfo);
  }
};

struct P_GC_INIT_START_PACKAGE_POPUP : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_INIT_START_PACKAGE_POPUP;
  USER_PRIVILEGE_INFO privilegeInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(privilegeInfo);
  }
};

struct P_GC_BUY_ITEM_PACKAGE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_BUY_ITEM_PACKAGE;
  int32_t productID = 0;
  WALLET_INFO walletInfo;
  std::array<USER_MAIL_INFO, 6> userMailInfo;
  USER_PRIVILEGE_INFO privilegeInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(productID, walletInfo, userMailInfo, privilegeInfo);
  }
};

struct P_GC_UPDATE_IAP_INFO : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_UPDATE_IAP_INFO;
  USER_PRIVILEGE_INFO privilegeInfo;
  USER_INAPP_INFO inAppInfo;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(privilegeInfo, inAppInfo);
  }
};

struct P_GC_USER_POPUPSTORE : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USER_POPUPSTORE;
  int32_t popupstoreID = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(popupstoreID);
  }
};

struct P_GC_USER_POPUPSTORE_LIST : PACKET_BASE {
  static constexpr int ID = Packet_GC::GC_USER_POPUPSTORE_LIST;
  std::array<USER_POPUPSTORE_INFO, 20> popupstoreInfos;
  int32_t count = 0;
  void fields(auto&& f) {
    PACKET_BASE::fields(f);
    FIELDS(popupstoreInfos, count);
  }
};
