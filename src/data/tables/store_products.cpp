/*
 * Decides which products can be offered and takes the contents of packages apart. The store's own
 * id must not be "-1"; a package listed in the sub-dollar table also needs a price in the currency
 * that StoreFront knows for it. The answer can therefore change once the store has sent its
 * products.
 */
#include "data/tables/store_products.h"

#include "data/records/define.h"
#include "data/records/rows_item.h"
#include "data/tables/data_manager.h"
#include "data/tables/store_front.h"

namespace util {

namespace {

bool isBonus(const REWARD_ITEM_INFO& reward) {
  return reward.reward_ItemType == Define::ITEM_TYPE::ITEM_TYPE_CASH_P;
}

const SUB_DOLLAR_PRICING_INFO* subDollarRow(std::string_view productID_Google) {
  // Lower case on this side, so that "small.PACK" finds the row written as "Small.Pack".
  return tables()._mapSubDollarPricingInfo.find(data::lowerCase(productID_Google));
}

}  // namespace

const ITEM_PACKAGE* packageContents(const REWARD_ITEM_INFO& reward) {
  // The type is checked first, because only a package's reward_iteminfoID is a key of this map.
  return reward.reward_ItemType == Define::ITEM_TYPE::ITEM_TYPE_PACKAGE
             ? tables()._itemPackageMap.find(reward.reward_iteminfoID)
             : nullptr;
}

int64_t bonusDiamonds(std::span<const REWARD_ITEM_INFO> contents) {
  int64_t sum = 0;
  for (const REWARD_ITEM_INFO& reward : contents)
    if (isBonus(reward)) sum += reward.reward_iteminfo_value;
  return sum;
}

std::vector<REWARD_ITEM_INFO> withoutBonus(std::span<const REWARD_ITEM_INFO> contents) {
  std::vector<REWARD_ITEM_INFO> others(contents.begin(), contents.end());
  // The others keep their order. The caller's contents stay as they are, since this works on a
  // copy.
  std::erase_if(others, isBonus);
  return others;
}

bool IsEnableIAPInfo(const IAP_INFO& iapInfo) { return StoreFront::Instance().sells(iapInfo); }

bool IsEnableIAPPackageInfo(const IAP_PACKAGE_INFO& packageInfo) {
  return StoreFront::Instance().sells(packageInfo) && CheckSubDollarPricing(packageInfo);
}

bool CheckSubDollarPricing(const IAP_PACKAGE_INFO& packageInfo) {
  // Products outside the sub-dollar table pass without a price. The Google id is used in every
  // market, as it is the key of that table.
  return !IsSubDollarPriceProduct(packageInfo.productID_Google) ||
         GetSubDollarPriceInfo(packageInfo.productID_Google) != nullptr;
}

bool IsSubDollarPriceProduct(std::string_view productID_Google) {
  return subDollarRow(productID_Google) != nullptr;
}

const SUB_DOLLAR_PRICING_INFO::SUB_PRICING_INFO* GetSubDollarPriceInfo(std::string_view productID_Google) {
  const SUB_DOLLAR_PRICING_INFO* row = subDollarRow(productID_Google);
  const std::string currency =
      StoreFront::Instance().GetIapPackageCurrency(data::lowerCase(productID_Google));
  // The check for an empty currency is needed: an empty text is found in any other, so the first
  // price would be taken.
  if (!row || currency.empty()) return nullptr;
  return data::firstWhere(row->_pricingInfoList, [&](const auto& price) {
    // One price can serve several currencies, as in "INR,idr", so the lower-case currency is
    // searched for within the text.
    return price._currency->find(currency) != std::string::npos;
  });
}

}  // namespace util
