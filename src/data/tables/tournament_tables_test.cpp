#include "data/tables/tournament_tables.h"

#include "data/records/rows_rank.h"
#include "data/records/rows_tournament.h"
#include "data/tables/test_tables.h"

namespace {

struct TournamentTablesTest : TablesTest {};

TEST_F(TournamentTablesTest, LeagueTournamentsPayByRankOrShare) {
  tables.put("league_tnm_reward_2", "isLimitMode | maxRank | maxRate",
             {"1 | 9 | 0", "0 | 1 | 0", "0 | 3 | 0", "0 | 0 | 499", "0 | 0 | 1500"});
  const auto paid = [&](int64_t rank, int64_t people, bool isRanker, int32_t mode) {
    const auto* row = store.GetLeagueTournamentRewardInfo(2, rank, people, isRanker, mode);
    return row ? std::pair(row->maxRank, row->maxRate) : std::pair(-1, -1);
  };
  EXPECT_EQ(paid(3, 1000, true, 0), std::pair(3, 0));
  EXPECT_EQ(paid(3, 1000, true, 4), std::pair(9, 0));
  EXPECT_EQ(paid(50, 1000, false, 0), std::pair(0, 1500));
  EXPECT_EQ(paid(150, 1000, false, 0), std::pair(0, 1500));
  EXPECT_EQ(paid(151, 1000, false, 0), std::pair(-1, -1));
  EXPECT_EQ(paid(0, 0, false, 0), std::pair(-1, -1));
}

TEST_F(TournamentTablesTest, TheLeagueOfCountriesPaysAllOthersByOneRow) {
  tables.put("inter_person_rank_reward", "minRank | maxRank", {"1 | 5", "5 | 9", "-1 | -1"});
  for (const auto [rank, rows] : {std::pair{5, 2u}, {6, 1u}, {10, 1u}})
    EXPECT_EQ(store.GetInterLeagueReward(rank, false).size(), rows) << rank;
  EXPECT_EQ(store.GetInterLeagueReward(10, false)[0]->minRank, -1);
}

}  // namespace
