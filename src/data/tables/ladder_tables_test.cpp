/*
 * Checks the ladder's lookups on small tables: which season's rows count, which row a rank, a
 * share or a score falls into, which file a week reads, and which title is current. Rows go into
 * `tables` and the answers come from `store`; the clock is set by hand where time matters.
 */
#include "data/tables/ladder_tables.h"

#include <gmock/gmock.h>

#include "core/time_manager.h"
#include "data/records/rows_rank.h"
#include "data/tables/test_tables.h"

namespace {

struct LadderTablesTest : TablesTest {
  // Stands for a row by the value of its first reward, with -1 for no row, so that found and
  // missing rows fit into one list of expected numbers.
  static int64_t pays(const LADDER_RANK_REWARD_INFO* row) {
    return row ? row->rewardItemInfo[0].reward_iteminfo_value : -1;
  }
};

TEST_F(LadderTablesTest, SeasonsPayWhatTheLatestBeforeThemPaid) {
  const char* fields = "rewardSeason | part | rankMin | rankMax | rewardItemInfo[0].reward_iteminfo_value";
  // The last row is of season 3 but stands after season 7, so this also shows that the rows of a
  // season needn't be next to each other.
  tables.put("reward_100", fields,
             {"1 | 1 | 1 | 9 | 11", "3 | 1 | 1 | 1 | 31", "3 | 1 | 2 | 9 | 32", "7 | 1 | 1 | 9 | 71",
              "3 | 2 | 1 | 9 | 33"});
  tables.put("reward_newbie", fields, {"0 | 1 | 0 | 50 | 1", "0 | 1 | 50 | 100 | 2"});
  // Season 5 borrows from 3, not from the later 7, and 9 borrows from 7. Rank 10 is past the last
  // row, and season 0 comes before the first season that pays.
  for (const auto [season, part, rank, paid] :
       {std::array{5, 1, 1, 31}, {5, 1, 2, 32}, {5, 2, 2, 33}, {9, 1, 9, 71}, {5, 1, 10, -1}, {0, 1, 1, -1}})
    EXPECT_EQ(pays(store.GetLadderRewardInfo(season, part, rank, true, false)), paid)
        << season << " " << rank;
  EXPECT_EQ(store.GetLadderRewardInfoList(5, 1, true, false).size(), 2u);
  EXPECT_EQ(pays(store.GetLadderRewardInfo(4, 1, 50, false, true)), 1)
      << "a share belongs to the row it ends";
  EXPECT_EQ(pays(store.GetLadderRewardInfo(4, 1, 50.5, false, true)), 2);
  EXPECT_EQ(pays(store.GetLadderRewardInfo(4, 1, 0, false, true)), -1);
}

TEST_F(LadderTablesTest, AWeekMayHaveRewardsOfItsOwn) {
  tables.put("Group_rank_reward", "grade", {"1", "1"});
  tables.put("Group_rank_reward20240304", "grade", {"1"});
  // The number of rows of grade 1 tells the files apart: two in the common file, one in the week's
  // own. The order of the calls matters too, as the second one has to leave the week's file again.
  const auto rowsOf = [&](std::string_view week) {
    store.LoadGroupRankRewardInfo(week.empty() ? 0 : TimeManager::ToUTCTime(week));
    return store._groupRankRewardInfoMap.find(1).size();
  };
  EXPECT_EQ(rowsOf("2024-03-04"), 1u);
  EXPECT_EQ(rowsOf("2024-03-11"), 2u);
  EXPECT_EQ(rowsOf(""), 2u);
}

TEST_F(LadderTablesTest, TheSeasonsTitle) {
  TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2024-03-01"));
  EXPECT_EQ(store.GetCurrentLadderTitleInfo(), nullptr);
  tables.put("Client/rank_seasonTitle", "start_day | name_index",
             {"2024-01-01 | first", "2024-02-01 | second", "2024-03-01 | third"});
  // The title was already asked for while the table was empty, so the tables are loaded again
  // before the new rows are expected.
  DataManager::get().LoadData();
  // The clock stands exactly at the start of the third title, which hasn't begun until a second
  // later.
  EXPECT_EQ(store.GetCurrentLadderTitleInfo()->name_index, "second");
  TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2023-03-01"));
  EXPECT_EQ(store.GetCurrentLadderTitleInfo()->name_index, "third") << "none has begun";
}

TEST_F(LadderTablesTest, DamageIsPaidByRankOrByTheScoreThatWasReached) {
  tables.put("ladder_damage_reward", "rewardSeason | minRank | maxRank | score",
             {"2 | 1 | 1 | -1", "2 | 2 | 9 | -1", "2 | 0 | 0 | 30", "2 | 0 | 0 | 20", "2 | 0 | 0 | 10",
              "4 | 0 | 0 | 50"});
  // Season 3 has no rows and borrows those of 2. Ranks 2 and 9 are both ends of one row, and 10
  // runs past it into the score rows.
  for (const auto [rank, from] : {std::pair{1, 1}, {2, 2}, {9, 2}})
    EXPECT_EQ(store.GetDamageLadderRewardByRank(3, rank)->minRank, from) << rank;
  EXPECT_EQ(store.GetDamageLadderRewardByRank(3, 10), nullptr);
  EXPECT_EQ(store.GetDamageLadderRewardByRank(1, 5), nullptr);
  // Scores are in points, `start` and `next` in units of 10,000: 99,999 is one point short of the
  // lowest range, and 300,000 reaches the highest, after which nothing is next.
  for (const auto [score, start, next] :
       {std::array{99'999, -1, 10}, {100'000, 10, 20}, {199'999, 10, 20}, {300'000, 30, -1}}) {
    EXPECT_EQ(store.GetDamageLadderSearchRangeByScore(2, score), start) << score;
    const auto* row = store.GetNextDamageLadderRewardByScore(2, score);
    EXPECT_EQ(row ? row->score : -1, next) << score;
  }
  EXPECT_EQ(store.GetMaxDamageLadderRewardByScore(2)->score, 30);
  // Season 4 has a single range, so even a score of 0 gets its Id instead of -1.
  EXPECT_EQ(store.GetDamageLadderSearchRangeIndex(4, 0), 0);
}

}  // namespace
