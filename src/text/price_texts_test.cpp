/*
 * Checks prices against small tables while switching the store, language and country code. Both
 * tests write to the shared StoreFront, so each case has to set the fields it depends on before it
 * asks for a price. The second test covers products whose own price replaces that of their tier.
 */
#include "text/price_texts.h"

#include "data/records/rows_shop.h"
#include "data/tables/store_front.h"
#include "data/tables/test_tables.h"
#include "text/test_texts.h"

namespace {

using PriceTextsTest = TablesTest;

TEST_F(PriceTextsTest, PricesInThePlayersCurrency) {
  using Language = ResourceManager::LANGUAGE_TYPE;
  // Tier 5 has a different number in each column, so a wrong choice of column shows up at once.
  // Tier 6 holds a price with a separator.
  tables.put("PriceTier",
             "money | priceDollar | priceWon | priceYen | priceNTD | priceHK | priceWonApple | priceYenApple",
             {"5 | 9.99 | 12000 | 1200 | 300 | 78 | 13000 | 1300", "6 | 1 | 1,000 | 0 | 0 | 0 | 0 | 0"});
  struct Case {
    int market, language;
    const char *country, *one, *three;
    float number;
  };
  // The two Taiwan rows for the Google store differ only in the country code: 454 gives Hong Kong
  // dollars, 466 falls back to US dollars. Three pieces of 9.99 must read 29.97, with the fraction
  // kept.
  for (const Case& c : {Case{Market::GOOGLE, Language::LT_KOREAN, "0", "￦12,000", "￦36,000", 12000},
                        {Market::GOOGLE, Language::LT_JAPANESE, "0", "￥1,200", "￥3,600", 1200},
                        {Market::GOOGLE, Language::LT_TAIWAN, "454", "HK＄78.00", "HK＄234.00", 78},
                        {Market::GOOGLE, Language::LT_TAIWAN, "466", "＄9.99", "＄29.97", 9.99f},
                        {Market::APPLE_STORE, Language::LT_KOREAN, "0", "￦13,000", "￦39,000", 13000},
                        {Market::APPLE_STORE, Language::LT_TAIWAN, "454", "HK＄78", "HK＄234", 78},
                        {Market::MYCARD, Language::LT_KOREAN, "0", "300 points", "900 points", 300}}) {
    // Built anew for each case, because it also sets the language.
    const TestTexts texts({{"MyCardDisplay", "{0} points"}}, c.language);
    StoreFront::Instance().market = c.market;
    StoreFront::Instance().deviceMCC = c.country;
    EXPECT_EQ(GetPriceTierString(5), c.one);
    EXPECT_EQ(GetPriceTierString(5, 3), c.three);
    EXPECT_EQ(GetPriceTier(5), c.number);
    EXPECT_EQ(GetPriceTier_MyCardPoint(5), c.market == Market::MYCARD ? 300 : 0);
    EXPECT_EQ(GetPriceTierString(7), "");
  }
  const TestTexts texts({}, Language::LT_KOREAN);
  // The last case of the loop left the market at MYCARD, which would hide the won column.
  StoreFront::Instance().market = Market::GOOGLE;
  EXPECT_EQ(GetPriceTierString(6), "￦0") << "a price with separators is no number";
}

TEST_F(PriceTextsTest, ProductsForLessThanADollarHavePricesOfTheirOwn) {
  tables.put("PriceTier", "money | priceDollar", {"1 | 0.99"});
  // The three spellings of the product ID differ in case and must still match, as must the
  // currency IDR with the second entry of "INR,idr".
  tables.put("Client/sub_dollar_pricing_info",
             "_productID | places[0]._currency | places[0]._displayPrice | places[1]._currency | "
             "places[1]._displayPrice",
             {"Small.Pack | -1 | -1 | INR,idr | 0.49"});
  const TestTexts texts;
  IAP_PACKAGE_INFO package;
  package.displayPrice = 1;
  package.productID_Google = "small.PACK";
  EXPECT_EQ(GetPriceTierString(package), "＄0.99");
  // Until the store reports a currency for the product, the tier price of 0.99 applies; afterwards
  // the entry for that currency wins.
  StoreFront::Instance().products = {{"small.pack", "IDR"}};
  EXPECT_EQ(GetPriceTierString(package), "＄0.49");
}

}  // namespace
