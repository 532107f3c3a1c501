#include "data/tables/reward_tables.h"

#include "core/time_manager.h"
#include "data/records/rows_membership.h"
#include "data/tables/test_tables.h"

namespace {

struct RewardTablesTest : TablesTest {};

TEST_F(RewardTablesTest, BetweenSeasonsTheNextOneOfBadgesCounts) {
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

}  // namespace
