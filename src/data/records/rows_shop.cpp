#include "data/records/rows_shop.h"

#include "data/records/row_registry.h"
#include "data/records/web_mall.h"

TABLE_ROWS(SHOP_CATEGORY, SHOP_INFO, SHOP_PACKAGE_INFO, IAP_INFO, IAP_PACKAGE_INFO, IAP_SUBSCRIPTION_INFO,
           SUBSCRIPTION_INFO, IAP_PACKAGE_CONDITION, IAP_START_PACKAGE_INFO, PRICE_TIER,
           PRICE_TIER_ONESTORE_GLOBAL, SUB_DOLLAR_PRICING_INFO, EVENT_CASH_SHOP_INFO)

void SUB_DOLLAR_PRICING_INFO::listPrices() {
  _pricingInfoList.clear();
  for (const SUB_PRICING_INFO& place : places)
    if (*place._currency != "-1" && place._displayPrice != "-1") _pricingInfoList.push_back(place);
}

EVENT_SHOP_BUY_INFO EVENT_CASH_SHOP_INFO::userInfo(const std::vector<EVENT_SHOP_BUY_INFO>& purchases) const {
  const auto found = std::ranges::find(purchases, productID, &EVENT_SHOP_BUY_INFO::productID);
  return found == purchases.end() ? EVENT_SHOP_BUY_INFO{productID, 0} : *found;
}
