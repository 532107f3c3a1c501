#include "data/tables/reward_tables.h"

#include "core/time_manager.h"
#include "data/records/rows_channel.h"
#include "data/records/rows_duelist.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_membership.h"
#include "data/records/rows_popup_store.h"
#include "data/tables/test_tables.h"

namespace {

struct RewardTablesTest : TablesTest {};

TEST_F(RewardTablesTest, SeasonsOfBadges) {
  tables.put("badge_config", "season_id | open_date | end_date",
             {"1 | 2024-01-01 | 2024-02-01", "2 | 2024-02-10 | 2024-03-01"});
  const struct {
    const char* time;
    int season;
    bool isOpen;
  } cases[] = {
      {"2024-02-01", 1, true}, {"2024-02-05", 2, false}, {"2024-02-10", 2, true}, {"2024-04-01", 2, false}};
  for (const auto& [time, season, isOpen] : cases) {
    TimeManager::SetUTCStandard(TimeManager::ToUTCTime(time));
    EXPECT_EQ(store.GetBadgeConfigInfo()->season_id, season) << time;
    EXPECT_EQ(store.IsOpenBadge(), isOpen) << time;
  }
}

TEST_F(RewardTablesTest, LuckyDrawsGiveBadges) {
  EXPECT_EQ(store.ConvertIdToBadgeId(1), -1);
  store._dicLuckyDrawId.reload();
  tables.put("luckydraw_board", "luckyDrawId | badgeId", {"1 | 30012"});
  EXPECT_EQ(store.ConvertIdToBadgeId(1), 30012);
  EXPECT_EQ(store.ConvertIdToBadgeId(2), 0);
}

TEST_F(RewardTablesTest, VipGradesAndStakes) {
  tables.put("vip_info", "grade | limitVipExp", {"1 | 0", "2 | 100", "3 | 500"});
  const std::pair<int64_t, int> grades[] = {{0, 1}, {99, 1}, {100, 2}, {10'000, 3}};
  for (const auto& [exp, grade] : grades) EXPECT_EQ(store.ExpToVipInfo(exp)->grade, grade) << exp;
  EXPECT_EQ(store.ExpToVipInfo(-1), nullptr);

  tables.put("matching_roomvey", "fromVey | gainVeyMax", {"500 | 1", "1000 | 2", "10000 | 3"});
  const std::pair<int64_t, int64_t> stakes[] = {{100, 1}, {999, 1}, {1000, 2}, {50'000, 3}};
  for (const auto& [own, most] : stakes) EXPECT_EQ(store.GetMatchingRoomVey(own), most) << own;
}

TEST_F(RewardTablesTest, GuideMissionsAndFreeTickets) {
  tables.put(
      "duelist_guide", "key.userType | key.group | startDate | key.category | missionId",
      {"1 | 5 | 2024-03-01 | 41 | 10", "1 | 4 | 2024-01-01 | 41 | 11", "1 | 5 | 2024-03-01 | 42 | 12"});
  EXPECT_EQ(store.GetDuelistGuideMissions(1, 5).size(), 2u);
  EXPECT_EQ(store.GetDuelistGuideMissions({1, 5, 42})[0].missionId, 12);
  EXPECT_EQ(store.GetDuelistGuideGroupId("2024-03-01"), 5);
  EXPECT_EQ(store.GetDuelistGuideGroupId("2024-02-01"), 4);
  EXPECT_EQ(store.GetDuelistGuideGroupId("2023-01-01"), -1);

  tables.put("duelist_free_ticket", "type | rewardItem.reward_iteminfoID | grade",
             {"1 | 9 | 3", "2 | 9 | 4", "2 | 8 | 5"});
  EXPECT_EQ(store.GetDuelistFreeTicket(9)->grade, 3);
  EXPECT_EQ(store.GetDuelistFreeTicket(2, 9)->grade, 4);
  EXPECT_EQ(store.GetDuelistFreeTicket(1, 8), nullptr);
}

TEST_F(RewardTablesTest, OffersOfAnAccountsVariant) {
  tables.put("Client/iap_popup_store_info_A", "storeInfoID", {"1"});
  tables.put("Client/iap_popup_store_info_B", "storeInfoID", {"1", "2"});
  tables.put("Client/iap_popup_store_info_D", "storeInfoID", {"3"});
  const std::pair<int64_t, size_t> cases[] = {{10, 1}, {1'234'567, 2}, {18, 0}, {19, 0}};
  for (const auto& [account, offers] : cases)
    EXPECT_EQ(store.GetMapIapPopupStoreInfo(account).size(), offers) << account;

  tables.files["Client/iap_popup_store_info_A"].clear();
  store._mapIapPopupStoreInfo.reload();
  EXPECT_EQ(store.GetMapIapPopupStoreInfo(10).size(), 0u);
  EXPECT_EQ(store.GetMapIapPopupStoreInfo(7).size(), 2u) << "a variant without offers is no missing one";
}

}  // namespace
