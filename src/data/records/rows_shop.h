// Shops, in-app products and prices.
#pragma once

#include "data/records/codec.h"
#include "data/records/converted.h"
#include "data/records/define.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

struct EVENT_SHOP_BUY_INFO;

struct IAP_PACKAGE_CONDITION_TYPE {
  enum Type : int32_t { VipLevelUpPackage = 1, MonthLimitPackage };
};

struct SHOP_CATEGORY {
  static constexpr data::Table table{40, "Shop_Category"};
  int32_t ID = 0;
  data::Text<32> sceneName;
  data::Flag isHide;
  void fields(auto&& f) { FIELDS(ID, sceneName, isHide); }
};

struct SHOP_INFO {
  static constexpr data::Table table{404, "Shop_List"};
  int32_t productID = 0;
  int32_t saleType = 0;
  int32_t canPresent = 0;
  int32_t limitLevel = 0;
  int32_t limitVIPGrade = 0;
  int32_t sell_ItemType = 0;
  int64_t sell_value = 0;
  int32_t mileage_type = 0;
  int64_t mileage_value = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  REWARD_ITEM_INFO bonusItemInfo;
  int32_t displayOrder = 0;
  int32_t displayBonus = 0;
  data::Text<32> nameIndex;
  data::Text<32> itemDescIndex;
  data::Text<128> displayResource;
  void fields(auto&& f) {
    FIELDS(productID, saleType, canPresent, limitLevel, limitVIPGrade, sell_ItemType, sell_value,
           mileage_type, mileage_value, rewardItemInfo, bonusItemInfo, displayOrder, displayBonus, nameIndex,
           itemDescIndex, displayResource);
  }
};

struct SHOP_PACKAGE_INFO {
  static constexpr data::Table table{576, "Shop_Package_List"};
  int32_t productID = 0;
  int32_t saleType = 0;
  int32_t canPresent = 0;
  int32_t limitLevel = 0;
  int32_t limitVIPGrade = 0;
  int32_t sell_ItemType = 0;
  int64_t sell_value = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  int32_t displayOrder = 0;
  int32_t displayBonus = 0;
  data::Text<32> nameIndex;
  data::Text<32> itemDescIndex;
  data::Text<128> displayResource;
  int64_t beforePrice = 0;
  data::Text<128> iconTitle;
  data::Text<128> bannerImage;
  void fields(auto&& f) {
    FIELDS(productID, saleType, canPresent, limitLevel, limitVIPGrade, sell_ItemType, sell_value,
           rewardItemInfo, displayOrder, displayBonus, nameIndex, itemDescIndex, displayResource, beforePrice,
           iconTitle, bannerImage);
  }
};

// Sold under one id in each of three stores. bonusVipItemInfo adds a reward by VIP grade.
struct IAP_INFO {
  static constexpr data::Table table{1552, "IAP_List"};
  int32_t productID = 0;
  int32_t saleType = 0;
  int32_t canPresent = 0;
  int32_t limitLevel = 0;
  int32_t vip_exp = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  REWARD_ITEM_INFO bonusItemInfo;
  int32_t displayOrder = 0;
  int32_t displayPrice = 0;
  data::Text<64> productID_Google;
  data::Text<64> productID_Apple;
  data::Text<64> productID_OneMarket;
  data::Text<32> nameIndex;
  data::Text<32> itemDescIndex;
  data::Text<128> displayResource;
  std::array<REWARD_ITEM_INFO, 12> bonusVipItemInfo;
  std::array<int32_t, 5> probOpenID{};
  void fields(auto&& f) {
    FIELDS(productID, saleType, canPresent, limitLevel, vip_exp, rewardItemInfo, bonusItemInfo, displayOrder,
           displayPrice, productID_Google, productID_Apple, productID_OneMarket, nameIndex, itemDescIndex,
           displayResource, bonusVipItemInfo, probOpenID);
  }
};

struct IAP_PACKAGE_INFO {
  static constexpr data::Table table{812, "IAP_Package_List", "review_Package_List"};
  int32_t productID = 0;
  int32_t saleType = 0;
  int32_t canPresent = 0;
  int32_t first_buy = 0;
  int32_t freeInstanceItem = 0;
  int64_t mallSeq = 0;
  int32_t mallType = 0;
  int32_t mallIndex = 0;
  int32_t mallProductID = 0;
  int32_t vip_exp = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  int32_t displayOrder = 0;
  int32_t beforePrice = 0;
  int32_t displayPrice = 0;
  data::Text<64> productID_Google;
  data::Text<64> productID_Apple;
  data::Text<64> productID_OneMarket;
  data::Text<32> nameIndex;
  data::Text<32> itemDescIndex;
  data::Text<128> displayResource;
  int32_t user_vip = 0;
  data::Text<32> packageTitle;
  data::Text<128> iconTitle;
  data::Text<128> bannerImage;
  void fields(auto&& f) {
    FIELDS(productID, saleType, canPresent, first_buy, freeInstanceItem, mallSeq, mallType, mallIndex,
           mallProductID, vip_exp, rewardItemInfo, displayOrder, beforePrice, displayPrice, productID_Google,
           productID_Apple, productID_OneMarket, nameIndex, itemDescIndex, displayResource, user_vip,
           packageTitle, iconTitle, bannerImage);
  }
};

struct IAP_SUBSCRIPTION_INFO {
  static constexpr data::Table table{368, "IAP_Subscription"};
  int32_t productID = 0;
  int32_t vipExp = 0;
  int32_t displayOrder = 0;
  int32_t displayPrice = 0;
  data::Text<64> productID_Google;
  data::Text<64> productID_Apple;
  data::Text<64> productID_OneMarket;
  data::Text<32> nameStringIndex;
  data::Text<128> displayResource;
  void fields(auto&& f) {
    FIELDS(productID, vipExp, displayOrder, displayPrice, productID_Google, productID_Apple,
           productID_OneMarket, nameStringIndex, displayResource);
  }
};

// What a subscription gives in this month of the year.
struct SUBSCRIPTION_INFO {
  static constexpr data::Table table{224, "SubscriptionInfo_{0}"};
  int32_t month = 0;
  int32_t abilityType = 0;
  int32_t abilityValue = 0;
  std::array<int32_t, 4> freeInstanceItemInfoID{};
  int32_t itemChannelTicketID = 0;
  data::Text<128> displayResource;
  data::Text<64> desc;
  void fields(auto&& f) {
    FIELDS(month, abilityType, abilityValue, freeInstanceItemInfoID, itemChannelTicketID, displayResource,
           desc);
  }
};

struct IAP_PACKAGE_CONDITION {
  static constexpr data::Table table{188, "Client/iap_package_condition"};
  int32_t packageType = 0;  // IAP_PACKAGE_CONDITION_TYPE
  int32_t iapPackageProductID = 0;
  int32_t vipLevel = 0;
  int64_t vipExp = 0;
  int32_t minUserLevel = 0;
  int32_t maxUserLevel = 0;
  data::Text<128> displayResource;
  data::Text<32> titleString;
  void fields(auto&& f) {
    FIELDS(packageType, iapPackageProductID, vipLevel, vipExp, minUserLevel, maxUserLevel, displayResource,
           titleString);
  }
};

struct IAP_START_PACKAGE_INFO {
  static constexpr data::Table table{8, "Client/iap_start_package_info"};
  int32_t startPackageType = 0;  // UIDefine::START_PACKAGE_TYPE
  int32_t iapPackageProductID = 0;
  void fields(auto&& f) { FIELDS(startPackageType, iapPackageProductID); }
};

// The price to show in each currency for a tier, which `money` names.
struct PRICE_TIER {
  static constexpr data::Table table{132, "PriceTier"};
  int32_t money = 0;
  data::Text<16> priceDollar;
  data::Text<16> priceWon;
  data::Text<16> priceYen;
  data::Text<16> priceNTD;
  data::Text<16> priceRMB;
  data::Text<16> priceHK;
  data::Text<16> priceWonApple;
  data::Text<16> priceYenApple;
  void fields(auto&& f) {
    FIELDS(money, priceDollar, priceWon, priceYen, priceNTD, priceRMB, priceHK, priceWonApple, priceYenApple);
  }
};

struct PRICE_TIER_ONESTORE_GLOBAL {
  static constexpr data::Table table{36, "PriceTier_OnestoreGlobal"};
  int32_t money = 0;
  data::Text<16> priceSGD;
  data::Text<16> priceTWD;
  void fields(auto&& f) { FIELDS(money, priceSGD, priceTWD); }
};

// Prices of one product in other currencies.
struct SUB_DOLLAR_PRICING_INFO {
  static constexpr data::Table table{544, "Client/sub_dollar_pricing_info"};
  struct SUB_PRICING_INFO {
    data::LowerCase<32> _currency;
    data::Text<16> _displayPrice;
    void fields(auto&& f) { FIELDS(_currency, _displayPrice); }
  };
  data::LowerCase<64> _productID;
  std::array<SUB_PRICING_INFO, 10> places;
  std::vector<SUB_PRICING_INFO> _pricingInfoList;  // the places that hold a price
  void fields(auto&& f) {
    FIELDS(_productID, places);
    if constexpr (data::reads<decltype(f)>) listPrices();
  }

 private:
  void listPrices();
};

struct EVENT_CASH_SHOP_INFO {
  static constexpr data::Table table{140, "event_cash_shop_list"};
  int32_t productID = 0;
  int32_t buylimit = 0;
  int32_t displayOrder = 0;
  data::Text<64> productId_google;
  data::Converted<data::Text<32>, data::shopDate> startDate;
  data::Converted<data::Text<32>, data::shopDate> endDate;
  // What the player has bought of it; a record with buyCount 0 for nothing.
  EVENT_SHOP_BUY_INFO userInfo(const std::vector<EVENT_SHOP_BUY_INFO>& purchases) const;
  void fields(auto&& f) { FIELDS(productID, buylimit, displayOrder, productId_google, startDate, endDate); }
};
