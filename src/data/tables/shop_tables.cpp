#include "data/tables/shop_tables.h"

#include "data/records/banners.h"
#include "data/records/define.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_plain.h"
#include "data/records/rows_popup_store.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "data/tables/table_reading.h"
#include "engine/log.h"

using data::by;

ShopTables::ShopTables()
    : _shopInfoMap(by<&SHOP_INFO::productID>),
      _shopPackageInfoMap(by<&SHOP_PACKAGE_INFO::productID>),
      _weeklySaleDisplayInfoMap(by<&WeeklySaleDisplayInfo::day>),
      _bannerMallDisplayOrderList("Client/bannermall_display") {}

ShopTables::~ShopTables() = default;

const SHOP_INFO* ShopTables::GetShopInfo(int32_t productID) const { return _shopInfoMap.find(productID); }

const SHOP_PACKAGE_INFO* ShopTables::GetShopPackageInfo(int32_t productID) const {
  return _shopPackageInfoMap.find(productID);
}

std::vector<const SHOP_INFO*> ShopTables::GetShopList(int32_t itemType) const {
  return data::allWhere(_shopInfoMap,
                        [&](const SHOP_INFO& row) { return row.rewardItemInfo.reward_ItemType == itemType; });
}

namespace {

const SHOP_INFO* sellerOf(const auto& shop, int32_t itemType, int32_t itemInfoID) {
  return data::firstWhere(shop, [&](const SHOP_INFO& row) {
    return row.rewardItemInfo.reward_ItemType == itemType &&
           row.rewardItemInfo.reward_iteminfoID == itemInfoID;
  });
}

}  // namespace

const SHOP_INFO* ShopTables::GetShopInfo(int32_t itemType, int32_t rewardItemInfoID) const {
  const SHOP_INFO* row = sellerOf(_shopInfoMap, itemType, rewardItemInfoID);
  if (!row)
    engine::logError("GetShopInfo failed. itemType: " + std::to_string(itemType) +
                     ", rewardItemInfo: " + std::to_string(rewardItemInfoID));
  return row;
}

const SHOP_INFO* ShopTables::GetChannelTicketShopInfo(int32_t playType) const {
  const CHANNEL_GRADE_INFO* channel = tables().GetChannelGradeInfo(playType);
  return channel ? sellerOf(_shopInfoMap, Define::ITEM_TYPE::ITEM_TYPE_CHANNEL_TICKET,
                            tables().GetChannelTicketItemID(channel->limitVeyMin))
                 : nullptr;
}
