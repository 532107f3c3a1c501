#include "data/tables/ads_tables.h"

#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/rows_ads.h"
#include "data/tables/test_tables.h"

namespace {

using AdsTablesTest = TablesTest;

TEST_F(AdsTablesTest, WhenAnAdvertMayBeWatched) {
  tables.put("Advertising", "type | value | repeat_count | endTime",
             {"1 | 5 | 3 | 0", "2 | 5 | 3 | 2024-01-01", "3 | 5 | 0 | 0"});
  const int64_t now = TimeManager::ToUTCTime("2024-01-01");
  TimeManager::SetUTCStandard(now);
  const struct {
    int type, count;
    int64_t repeatTime, resetTime;
    bool may, isUsedUp;
  } cases[] = {
      {1, 2, 0, now, true, false}, {1, 2, now - 1, now, true, false}, {1, 2, now, now, false, false},
      {1, 3, 0, now, false, true}, {1, 3, 0, now - 1, true, true},    {2, 1, 0, now - 1, false, false},
      {3, 0, 0, now, false, true}, {3, 0, 0, now - 1, true, true},
  };
  for (const auto& c : cases) {
    const USER_ADVERTISING_INFO own{c.type, 4, c.count, c.repeatTime, c.resetTime};
    global().ownRecords()._ads.SetUserAdvertisingInfo(own);
    EXPECT_EQ(store.CanShowAds(store.GetAdsInfo(c.type), &own), c.may) << c.type << ' ' << c.count;
    EXPECT_EQ(store.IsAdsMaxRepeatCount(c.type), c.isUsedUp);
    EXPECT_FALSE(store.IsAdsMaxValue(c.type));
    EXPECT_EQ(AdsTables::IsInRepeat(store.GetAdsInfo(c.type), &own), c.repeatTime == now);
    EXPECT_EQ(AdsTables::IsInReset(&own), c.resetTime == now);
  }
  global().ownRecords()._ads.SetUserAdvertisingInfo({.type = 1, .value = 5});
  EXPECT_TRUE(store.IsAdsMaxValue(1));
  EXPECT_TRUE(store.CanShowAds(store.GetAdsInfo(2), nullptr));
  EXPECT_FALSE(store.IsOpenAdsByADVERTISING_TYPE(2));
  EXPECT_FALSE(store.IsOpenAdsByADVERTISING_TYPE(9));
}

TEST_F(AdsTablesTest, WhenAdvertsComeBack) {
  tables.put("Advertising", "type | reset_coolTime", {"1 | 2"});
  const int64_t today = TimeManager::ToUTCTime("2024-01-01");
  TimeManager::SetUTCStandard(today + 5000);
  EXPECT_EQ(store.GetAdsResetTime(ADVERTISING_TYPE::AD_TYPE_EXPEDITION), today + 2 * TimeManager::DAY_SEC);
  EXPECT_EQ(store.GetAdsResetTime(ADVERTISING_TYPE::AD_CASH), today);
  global().ownRecords()._ads.SetUserAdvertisingInfo({ADVERTISING_TYPE::AD_CASH, 0, 0, 0, 77});
  EXPECT_EQ(store.GetAdsResetTime(ADVERTISING_TYPE::AD_CASH), 77);
}

TEST_F(AdsTablesTest, AReviewedBuildShowsNone) {
  tables.put("AdvertisingConfig", "showAds", {"1"});
  EXPECT_EQ(store._adsConfigInfo->showAds, 1);
  global()._versionServerType = VERSION_SERVER_TYPE::REVIEW;
  store._adsConfigInfo.reload();
  EXPECT_EQ(store._adsConfigInfo->showAds, -1);
}

TEST_F(AdsTablesTest, MissionsOfAPreset) {
  tables.put("Ad_Spot_Preset", "_id | _listMissioins[0] | _listMissioins[1] | _listMissioins[2]",
             {"1 | 5 | 6 | 5"});
  tables.put("Ad_Spot_Mission", "_id", {"5"});
  EXPECT_EQ(store.GetSpotAdsMissions(store.GetSpotAdsPreset(1)).size(), 2u);
  EXPECT_TRUE(store.GetSpotAdsMissions(nullptr).empty());
}

}  // namespace
