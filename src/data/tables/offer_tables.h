// Offers that open by themselves: in the lobby, and after the player has done something with an item.
#pragma once

#include "data/tables/table.h"

struct IAP_PACKAGE_CONDITION;
struct IAP_POPUP_STORE_INFO;
struct IAP_START_PACKAGE_INFO;
struct POPUP_STORE_INFO;
struct SMART_POPUP_STORE_BAN_INFO;
struct SMART_POPUP_STORE_CONFIG_INFO;
struct SMART_POPUP_STORE_NEWBIE_PACKAGE;
struct SMART_POPUP_STORE_PACKAGE_INFO;

class OfferTables {
 public:
  // The offers that an account gets: there are up to four variants, of which its number picks one.
  std::span<const IAP_POPUP_STORE_INFO> GetMapIapPopupStoreInfo(int64_t accountSeq) const;
  const IAP_POPUP_STORE_INFO* GetIapPopupStoreInfo(int32_t storeID) const;  // of the player's own variant

  data::TableList<POPUP_STORE_INFO> _popupStoreDataList;
  data::TableFamily<IAP_POPUP_STORE_INFO, std::string> _mapIapPopupStoreInfo;  // by the variant's letter
  data::TableMap<IAP_START_PACKAGE_INFO> _mapIapStartPackageInfo;  // by UIDefine::START_PACKAGE_TYPE
  data::TableList<IAP_PACKAGE_CONDITION> _lstIapPackageCondition;

  data::TableRecord<SMART_POPUP_STORE_CONFIG_INFO> SmartPopupStoreConfigInfo;
  data::TableList<SMART_POPUP_STORE_PACKAGE_INFO> SmartPopupStorePackageInfos;
  data::TableList<SMART_POPUP_STORE_NEWBIE_PACKAGE> SmartPopupStorePackageInfosNewbie;
  data::TableList<SMART_POPUP_STORE_BAN_INFO> SmartPopupStoreBanInfos;

 protected:
  OfferTables();
  ~OfferTables();
};
