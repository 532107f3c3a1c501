#include "data/tables/iap_tables.h"

#include "core/build_setting.h"
#include "core/time_manager.h"
#include "data/records/rows_shop.h"
#include "data/tables/store_front.h"
#include "data/tables/test_tables.h"
#include "testing/log_watch.h"

namespace {

using IapTablesTest = TablesTest;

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

TEST_F(IapTablesTest, SubscriptionsGiveOtherThingsEachMonth) {
  tables.put("SubscriptionInfo_7", "month | abilityValue", {"2 | 20", "3 | 30"});
  TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2024-03-31 23:59:59"));
  EXPECT_EQ(store.GetSubscriptionInfo(7)->abilityValue, 30);
  TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2024-04-01"));
  EXPECT_EQ(store.GetSubscriptionInfo(7), nullptr);
  EXPECT_EQ(store.GetSubscriptionInfo(8), nullptr);
}

}  // namespace
