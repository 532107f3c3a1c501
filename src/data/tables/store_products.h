// Which products the build's store can sell to the player.
#pragma once

#include <span>
#include <string_view>

#include "data/records/rows_shop.h"

struct ITEM_PACKAGE;

namespace util {

const ITEM_PACKAGE* packageContents(const REWARD_ITEM_INFO& reward);  // null for a reward that is no package

// The bonus diamonds of a package are told apart from its other contents.
int64_t bonusDiamonds(std::span<const REWARD_ITEM_INFO> contents);
std::vector<REWARD_ITEM_INFO> withoutBonus(std::span<const REWARD_ITEM_INFO> contents);

bool IsEnableIAPInfo(const IAP_INFO& iapInfo);
bool IsEnableIAPPackageInfo(const IAP_PACKAGE_INFO& packageInfo);

// A product for less than a dollar is sold only in the currencies for which the table has a price.
bool CheckSubDollarPricing(const IAP_PACKAGE_INFO& packageInfo);
bool IsSubDollarPriceProduct(std::string_view productID_Google);
// None until the store has told its currency.
const SUB_DOLLAR_PRICING_INFO::SUB_PRICING_INFO* GetSubDollarPriceInfo(std::string_view productID_Google);

// What the product is called in each store, a line for each.
template <class Product>
std::string storeIdsOf(const Product& product) {
  return product.productID_Google.str() + '\n' + product.productID_Apple.str() + '\n' +
         product.productID_OneMarket.str();
}

}  // namespace util
