#include "data/tables/iap_tables.h"

#include "core/build_setting.h"
#include "core/time_manager.h"
#include "data/records/rows_shop.h"
#include "data/tables/store_front.h"
#include "data/tables/table_reading.h"
#include "engine/log.h"

using data::by;

namespace {

// The store's answers name products by these ids, so each must stand for one product.
template <class Product>
void reportRepeatedIDs(std::string_view loader, const std::vector<Product>& rows) {
  if (!BuildSetting::_isQA) return;
  const std::pair<const char*, data::Text<64> Product::*> stores[] = {
      {"google", &Product::productID_Google},
      {"apple", &Product::productID_Apple},
      {"onestore", &Product::productID_OneMarket}};
  for (const auto& [store, column] : stores) {
    std::map<std::string_view, std::vector<int32_t>> productsByID;
    for (const Product& row : rows)
      if (row.*column != "-1") productsByID[row.*column].push_back(row.productID);
    for (const auto& [id, products] : productsByID) {
      if (products.size() < 2) continue;
      std::string keys;
      for (const int32_t product : products) keys += std::to_string(product) + ' ';
      engine::logError('[' + std::string(loader) + "] " + store + " duplication :" + std::string(id) +
                       " : keys [ " + keys + " ]");
    }
  }
}

void keepSold(auto& table, std::string_view loader) {
  table.afterReading([loader](auto& rows) {
    std::erase_if(rows, [](const auto& product) { return !StoreFront::Instance().sells(product); });
    reportRepeatedIDs(loader, rows);
  });
}

}  // namespace

IapTables::IapTables()
    : _iapInfoMap(by<&IAP_INFO::productID>),
      iapPackageMap(by<&IAP_PACKAGE_INFO::productID>),
      _reviewPackageMap("review_Package_List", by<&IAP_PACKAGE_INFO::productID>),
      _iapSubscriptionInfoMap(by<&IAP_SUBSCRIPTION_INFO::productID>),
      _mapSubDollarPricingInfo(
          [](const SUB_DOLLAR_PRICING_INFO& row) { return std::string_view(*row._productID); }),
      _priceTierMap(by<&PRICE_TIER::money>),
      PriceTierOnestoreMap(by<&PRICE_TIER_ONESTORE_GLOBAL::money>) {
  // Whether a package has a price in the player's currency is only known later: screens ask for it.
  keepSold(_iapInfoMap, "LoadIAPLIst");
  keepSold(iapPackageMap, "LoadIAPPackageList");
  keepSold(_reviewPackageMap, "LoadReviewPackageList");
  _iapSubscriptionInfoMap.afterReading(
      [](auto& rows) { reportRepeatedIDs("LoadIAPSubscriptionInfoMap", rows); });
  _mapSubDollarPricingInfo.afterReading([](auto& rows) {
    std::erase_if(rows, [](const SUB_DOLLAR_PRICING_INFO& row) { return row._pricingInfoList.empty(); });
  });
}

IapTables::~IapTables() = default;

const SUBSCRIPTION_INFO* IapTables::GetSubscriptionInfo(int32_t productID) const {
  return data::firstWhere(_subscriptionInfoMap.find(productID),
                          [](const SUBSCRIPTION_INFO& row) { return row.month == TimeManager::NowMonth(); });
}
