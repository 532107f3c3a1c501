/*
 * Writes real-money prices for a price tier. The tier finds a table row, and the store, the
 * player's language and, for Hong Kong dollars, the device's country code choose one column of it
 * and the pattern to write it with. Dollar prices keep their fractions; the other columns are read
 * as whole numbers. A Google product with a sub-dollar price of its own bypasses the tier
 * altogether.
 */
#include "text/price_texts.h"

#include "core/language.h"
#include "data/records/rows_shop.h"
#include "data/tables/data_manager.h"
#include "data/tables/store_front.h"
#include "data/tables/store_products.h"
#include "text/string_manager.h"

namespace {

// The member pointer selects the price and also identifies the currency: comparing it with
// priceDollar decides between fractions and whole numbers.
struct PriceStyle {
  data::Text<16> PRICE_TIER::* column;
  std::string_view pattern;
};

PriceStyle priceStyle() {
  const StoreFront& store = StoreFront::Instance();
  // This store has a single column whatever the language, so it is tested before the currency.
  if (store.market == Market::MYCARD) return {&PRICE_TIER::priceNTD, "{0:N0}"};
  const bool apple = store.market == Market::APPLE_STORE;
  switch (Language::current().currency) {
    case StoreCurrency::won:
      return {apple ? &PRICE_TIER::priceWonApple : &PRICE_TIER::priceWon, "￦{0:N0}"};
    case StoreCurrency::yen:
      return {apple ? &PRICE_TIER::priceYenApple : &PRICE_TIER::priceYen, "￥{0:N0}"};
    case StoreCurrency::dollarOfHongKong:
      // The language alone is not enough for Hong Kong dollars; with another country code the
      // price falls through to US dollars.
      if (store.deviceMCC != "454") break;
      return {&PRICE_TIER::priceHK, apple ? "HK＄{0:N0}" : "HK＄{0:N2}"};
    case StoreCurrency::dollar:
      break;
  }
  return {&PRICE_TIER::priceDollar, "＄{0}"};
}

// Gives 0 for text that is no number and for values outside int32_t, which the cast back and forth
// detects.
int32_t wholeNumber(std::string_view text) {
  const int64_t number = data::integer(text).value_or(0);
  return number == static_cast<int32_t>(number) ? static_cast<int32_t>(number) : 0;
}

std::string priceText(int32_t tier, std::optional<int32_t> multiple) {
  const PRICE_TIER* row = tables()._priceTierMap.find(tier);
  if (!row) return {};
  const PriceStyle style = priceStyle();
  const data::Text<16>& price = row->*style.column;
  if (style.column == &PRICE_TIER::priceDollar) {
    // Without a multiple the stored text is shown unchanged. With one, even 1, it is computed
    // afresh, and 1.50 would become 1.5.
    if (!multiple) return text::format(style.pattern, price);
    return text::format("＄{0:0.##}", data::real(price).value_or(0) * *multiple);
  }
  // The multiplication is done in 64 bits, as a large price times a large count could overflow 32.
  const std::string text = text::format(style.pattern, int64_t{wholeNumber(price)} * multiple.value_or(1));
  if (StoreFront::Instance().market != Market::MYCARD) return text;
  return strings().GetSpecialString("MyCardDisplay", text);
}

}  // namespace

std::string GetPriceTierString(int32_t tier) { return priceText(tier, {}); }

std::string GetPriceTierString(int32_t tier, int32_t multiple) { return priceText(tier, multiple); }

std::string GetPriceTierString(int32_t displayPrice, std::string_view googleProductID) {
  const auto* own = util::GetSubDollarPriceInfo(googleProductID);
  // The product's own price is in dollars whatever the language or store; only without one does
  // the tier count.
  return own ? text::format("＄{0}", own->_displayPrice) : GetPriceTierString(displayPrice);
}

std::string GetPriceTierString(const IAP_PACKAGE_INFO& package) {
  return GetPriceTierString(package.displayPrice, package.productID_Google);
}

// Reads the same column that the texts show, as a bare number.
float GetPriceTier(int32_t tier) {
  const PRICE_TIER* row = tables()._priceTierMap.find(tier);
  if (!row) return 0;
  const auto column = priceStyle().column;
  if (column == &PRICE_TIER::priceDollar) return static_cast<float>(data::real(row->priceDollar).value_or(0));
  return static_cast<float>(wholeNumber(row->*column));
}

int32_t GetPriceTier_MyCardPoint(int32_t tier) {
  const PRICE_TIER* row = tables()._priceTierMap.find(tier);
  // Other stores get 0 even though the row has a value in this column.
  return row && StoreFront::Instance().market == Market::MYCARD ? wholeNumber(row->priceNTD) : 0;
}
