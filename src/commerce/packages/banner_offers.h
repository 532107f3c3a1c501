// What the banner mall has for this player, gathered from all that is sold for money.
#pragma once

#include <array>

#include "commerce/packages/packages.h"

struct BannerOffer {
  enum ITEM_TYPE : int32_t { BANNER_MALL, FIRST_LIMIT, MONTH_LIMIT, ESCALATION, EVENT_SHOP, DAY_PASS };
  enum EItemCategory : int32_t { All, Character, Dice, Goods, SkillCard };

  static constexpr int32_t ordersPerCategory = 10000;
  static constexpr int32_t categoryOf(int32_t order) { return order / ordersPerCategory; }
  static constexpr int32_t rankOf(int32_t order) { return order % ordersPerCategory; }

  ITEM_TYPE _itemType = BANNER_MALL;
  // Its category times `ordersPerCategory`, plus its rank there. The highest rank stands first.
  int32_t displayOrder = 0;
  int32_t tab = 0;

  // Which of these are set depends on the kind of offer.
  MALL_INFO _mallIInfo = {};
  ESCALATION_MALL_INFO _escalationInfo = {};
  const IAP_PACKAGE_INFO* _packageInfo = nullptr;
  const IAP_INFO* _iapInfo = nullptr;
  const EVENT_CASH_SHOP_INFO* _eventCashShopInfo = nullptr;
  int64_t _limitTime = 0, _startTime = 0;  // for monthly packages

  int32_t eItemCategory() const { return categoryOf(displayOrder); }
  int32_t rank() const { return rankOf(displayOrder); }
  bool IsItemCategory(int32_t category) const { return category == All || category == eItemCategory(); }

  struct Limit {
    int32_t bought = 0, most = 0;  // `most` below 1: as often as the player likes
    bool isReached() const { return most >= 1 && bought >= most; }
  };
  Limit limit() const;
  int64_t endDate() const;  // when its sale ends; below 1: never
  int64_t startDate() const;
  bool runs() const;          // whether it is on sale and can still be bought
  int32_t neededVip() const;  // the VIP grade that is needed to buy it
  // The mall's entry that gives this offer a page of its own; null for most.
  const MALL_INFO* promotion() const;
};

using BannerOffers = std::array<std::vector<BannerOffer>, 4>;  // by BannerMallArg::TAB_TYPE
BannerOffers MakeBannerMallInfoLIst(int32_t category);
BannerMallArg::TAB_TYPE defaultBannerTab(bool hasNewcomersTab);
