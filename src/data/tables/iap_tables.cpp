#include "data/tables/iap_tables.h"

#include "app/build_setting.h"
#include "app/resource_manager.h"
#include "core/time_manager.h"
#include "data/records/rows_shop.h"
#include "data/tables/store_products.h"
#include "data/tables/table_reading.h"
#include "engine/log.h"
#include "platform/store_front.h"
#include "text/string_manager.h"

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
    std::map<std::string_view, std::string> products;
    for (const Product& row : rows) products[row.*column] += std::to_string(row.productID) + ' ';
    for (const Product& row : rows) {
      const std::string keys = std::exchange(products[row.*column], {});
      if (row.*column == "-1" || std::ranges::count(keys, ' ') < 2) continue;
      engine::logError(
          text::format("[{0}] {1} duplication :{2} : keys [ {3} ]", loader, store, row.*column, keys));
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

namespace {

struct PriceStyle {
  data::Text<16> PRICE_TIER::* column;
  std::string_view pattern;
};

PriceStyle priceStyle() {
  using Language = ResourceManager::LANGUAGE_TYPE;
  const StoreFront& store = StoreFront::Instance();
  if (store.market == Market::MYCARD) return {&PRICE_TIER::priceNTD, "{0:N0}"};
  const bool apple = store.market == Market::APPLE_STORE;
  const int32_t language = ResourceManager::LangType();
  if (language == Language::LT_KOREAN)
    return {apple ? &PRICE_TIER::priceWonApple : &PRICE_TIER::priceWon, "￦{0:N0}"};
  if (language == Language::LT_JAPANESE)
    return {apple ? &PRICE_TIER::priceYenApple : &PRICE_TIER::priceYen, "￥{0:N0}"};
  if (language == Language::LT_TAIWAN && store.deviceMCC == "454")
    return {&PRICE_TIER::priceHK, apple ? "HK＄{0:N0}" : "HK＄{0:N2}"};
  return {&PRICE_TIER::priceDollar, "＄{0}"};
}

int32_t wholeNumber(std::string_view text) {
  const int64_t number = data::integer(text).value_or(0);
  return number == static_cast<int32_t>(number) ? static_cast<int32_t>(number) : 0;
}

}  // namespace

std::string IapTables::priceText(int32_t tier, std::optional<int32_t> multiple) const {
  const PRICE_TIER* row = _priceTierMap.find(tier);
  if (!row) return {};
  const PriceStyle style = priceStyle();
  const data::Text<16>& price = row->*style.column;
  if (style.column == &PRICE_TIER::priceDollar) {
    if (!multiple) return text::format(style.pattern, price);
    return text::format("＄{0:0.##}", data::real(price).value_or(0) * *multiple);
  }
  const std::string text = text::format(style.pattern, int64_t{wholeNumber(price)} * multiple.value_or(1));
  if (StoreFront::Instance().market != Market::MYCARD) return text;
  return StringManager::Instance().GetSpecialString("MyCardDisplay", text);
}

std::string IapTables::GetPriceTierString(int32_t tier) const { return priceText(tier, {}); }

std::string IapTables::GetPriceTierString(int32_t tier, int32_t multiple) const {
  return priceText(tier, multiple);
}

std::string IapTables::GetPriceTierString(int32_t displayPrice, std::string_view googleProductID) const {
  const auto* own = util::GetSubDollarPriceInfo(googleProductID);
  return own ? text::format("＄{0}", own->_displayPrice) : GetPriceTierString(displayPrice);
}

std::string IapTables::GetPriceTierString(const IAP_PACKAGE_INFO& package) const {
  return GetPriceTierString(package.displayPrice, package.productID_Google);
}

float IapTables::GetPriceTier(int32_t tier) const {
  const PRICE_TIER* row = _priceTierMap.find(tier);
  if (!row) return 0;
  const auto column = priceStyle().column;
  if (column == &PRICE_TIER::priceDollar) return static_cast<float>(data::real(row->priceDollar).value_or(0));
  return static_cast<float>(wholeNumber(row->*column));
}

int32_t IapTables::GetPriceTier_MyCardPoint(int32_t tier) const {
  const PRICE_TIER* row = _priceTierMap.find(tier);
  return row && StoreFront::Instance().market == Market::MYCARD ? wholeNumber(row->priceNTD) : 0;
}
