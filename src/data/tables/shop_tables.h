// What the shop sells for the game's own currencies, and what it shows around that.
#pragma once

#include "data/tables/table.h"

struct EVENT_CASH_SHOP_INFO;
struct GOOGLE_PLAY_POINT_DATA;
struct ListedIdRow;
struct SHOP_CATEGORY;
struct SHOP_INFO;
struct SHOP_PACKAGE_INFO;
struct WeeklySaleDisplayInfo;

class ShopTables {
 public:
  const SHOP_INFO* GetShopInfo(int32_t productID) const;
  const SHOP_PACKAGE_INFO* GetShopPackageInfo(int32_t productID) const;
  std::vector<const SHOP_INFO*> GetShopList(int32_t itemType) const;  // a Define::ITEM_TYPE
  const SHOP_INFO* GetShopInfo(int32_t itemType, int32_t rewardItemInfoID) const;
  // What sells the ticket into the channel of this play type.
  const SHOP_INFO* GetChannelTicketShopInfo(int32_t playType) const;

  data::TableList<SHOP_CATEGORY> _shopCategoryMap;
  data::TableMap<SHOP_INFO> _shopInfoMap;
  data::TableMap<SHOP_PACKAGE_INFO> _shopPackageInfoMap;
  data::TableList<EVENT_CASH_SHOP_INFO> _eventCashShopList;
  data::TableList<GOOGLE_PLAY_POINT_DATA> _listGooglePlayPointData;
  data::TableMap<WeeklySaleDisplayInfo> _weeklySaleDisplayInfoMap;  // by day
  data::TableList<ListedIdRow> _bannerMallDisplayOrderList;         // by UIDefine::BANNERMALL_DISPLAY_ORDER

 protected:
  ShopTables();
  ~ShopTables();
};
