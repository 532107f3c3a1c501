#include "data/tables/iap_tables.h"

#include "core/build_setting.h"
#include "core/time_manager.h"
#include "data/records/rows_shop.h"
#include "data/tables/store_front.h"
#include "data/tables/store_products.h"
#include "data/tables/test_tables.h"
#include "testing/log_watch.h"
#include "text/price_texts.h"
#include "text/test_texts.h"

namespace {

struct IapTablesTest : TablesTest {
  StoreFront before = StoreFront::Instance();
  ~IapTablesTest() override {
    StoreFront::Instance() = before;
    BuildSetting::_isQA = false;
  }
};

TEST_F(IapTablesTest, OnlyWhatTheBuildsStoreSells) {
  tables.put("IAP_List", "productID | productID_Google | productID_Apple | productID_OneMarket",
             {"1 | a | -1 | c", "2 | -1 | b | c", "3 | a | b | -1"});
  struct Case {
    int market;
    std::vector<int> sold;
  };
  for (const auto& [market, sold] : {Case{Market::GOOGLE, {1, 3}},
                                     {Market::APPLE_STORE, {2, 3}},
                                     {Market::ONESTORE, {1, 2}},
                                     {Market::GALAXY, {1, 2, 3}}}) {
    StoreFront::Instance().market = market;
    store._iapInfoMap.reload();
    std::vector<int> ids;
    for (const IAP_INFO& row : store._iapInfoMap) ids.push_back(row.productID);
    EXPECT_EQ(ids, sold) << market;
  }
}

TEST_F(IapTablesTest, BuildsForTestersReportIDsOfSeveralProducts) {
  expectError("[LoadIAPSubscriptionInfoMap] apple duplication :b : keys [ 11 12  ]");
  BuildSetting::_isQA = true;
  tables.put("IAP_Subscription", "productID | productID_Google | productID_Apple | productID_OneMarket",
             {"11 | x | b | -1", "12 | y | b | -1"});
  store._iapSubscriptionInfoMap.load();
}

TEST_F(IapTablesTest, PricesInThePlayersCurrency) {
  using Language = ResourceManager::LANGUAGE_TYPE;
  tables.put("PriceTier",
             "money | priceDollar | priceWon | priceYen | priceNTD | priceHK | priceWonApple | priceYenApple",
             {"5 | 9.99 | 12000 | 1200 | 300 | 78 | 13000 | 1300", "6 | 1 | 1,000 | 0 | 0 | 0 | 0 | 0"});
  struct Case {
    int market, language;
    const char *country, *one, *three;
    float number;
  };
  for (const Case& c : {Case{Market::GOOGLE, Language::LT_KOREAN, "0", "￦12,000", "￦36,000", 12000},
                        {Market::GOOGLE, Language::LT_JAPANESE, "0", "￥1,200", "￥3,600", 1200},
                        {Market::GOOGLE, Language::LT_TAIWAN, "454", "HK＄78.00", "HK＄234.00", 78},
                        {Market::GOOGLE, Language::LT_TAIWAN, "466", "＄9.99", "＄29.97", 9.99f},
                        {Market::APPLE_STORE, Language::LT_KOREAN, "0", "￦13,000", "￦39,000", 13000},
                        {Market::APPLE_STORE, Language::LT_TAIWAN, "454", "HK＄78", "HK＄234", 78},
                        {Market::MYCARD, Language::LT_KOREAN, "0", "300 points", "900 points", 300}}) {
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
  StoreFront::Instance().market = Market::GOOGLE;
  EXPECT_EQ(GetPriceTierString(6), "￦0") << "a price with separators is no number";
}

TEST_F(IapTablesTest, ProductsForLessThanADollar) {
  tables.put("PriceTier", "money | priceDollar", {"1 | 0.99"});
  tables.put("Client/sub_dollar_pricing_info",
             "_productID | places[0]._currency | places[0]._displayPrice | places[1]._currency | "
             "places[1]._displayPrice",
             {"Small.Pack | -1 | -1 | INR,idr | 0.49"});
  const TestTexts texts;
  IAP_PACKAGE_INFO package;
  package.displayPrice = 1;
  package.productID_Google = "small.PACK";
  EXPECT_FALSE(util::IsEnableIAPPackageInfo(package)) << "the store has told no currency yet";
  EXPECT_EQ(GetPriceTierString(package), "＄0.99");
  StoreFront::Instance().products = {{"small.pack", "IDR"}};
  EXPECT_TRUE(util::IsEnableIAPPackageInfo(package));
  EXPECT_EQ(GetPriceTierString(package), "＄0.49");
}

TEST_F(IapTablesTest, SubscriptionsGiveOtherThingsEachMonth) {
  tables.put("SubscriptionInfo_7", "month | abilityValue", {"2 | 20", "3 | 30"});
  TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2024-03-31 23:59:59"));
  EXPECT_EQ(store.GetSubscriptionInfo(7)->abilityValue, 30);
  TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2024-04-01"));
  EXPECT_EQ(store.GetSubscriptionInfo(7), nullptr);
  EXPECT_EQ(store.GetSubscriptionInfo(8), nullptr);
}

}  // namespace
