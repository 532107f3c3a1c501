// What is sold for real money, and for how much. Products and packages that the build's store does not
// sell are left out, subscriptions are not.
#pragma once

#include "data/tables/table.h"

struct IAP_INFO;
struct IAP_PACKAGE_INFO;
struct IAP_SUBSCRIPTION_INFO;
struct PRICE_TIER;
struct PRICE_TIER_ONESTORE_GLOBAL;
struct SUBSCRIPTION_INFO;
struct SUB_DOLLAR_PRICING_INFO;

class IapTables {
 public:
  const SUBSCRIPTION_INFO* GetSubscriptionInfo(int32_t productID) const;  // what it gives this month

  data::TableMap<IAP_INFO> _iapInfoMap;
  data::TableMap<IAP_PACKAGE_INFO> iapPackageMap;
  data::TableMap<IAP_PACKAGE_INFO> _reviewPackageMap;  // added while a store reviews the build
  data::TableMap<IAP_SUBSCRIPTION_INFO> _iapSubscriptionInfoMap;
  data::TableFamily<SUBSCRIPTION_INFO> _subscriptionInfoMap;                           // by product
  data::TableMap<SUB_DOLLAR_PRICING_INFO, std::string_view> _mapSubDollarPricingInfo;  // by Google's id
  data::TableMap<PRICE_TIER> _priceTierMap;
  data::TableMap<PRICE_TIER_ONESTORE_GLOBAL> PriceTierOnestoreMap;

 protected:
  IapTables();
  ~IapTables();
};
