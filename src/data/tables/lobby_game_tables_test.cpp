/*
 * Checks the lookups that go by a threshold: win streaks and their gauge, penalty scores and
 * season levels. Values just below, on and beyond a threshold show that reaching it is enough and
 * that the last row holds from there on.
 */
#include "data/tables/lobby_game_tables.h"

#include "data/records/rows_minigame.h"
#include "data/tables/test_tables.h"

namespace {

struct LobbyGameTablesTest : TablesTest {};

TEST_F(LobbyGameTablesTest, StreaksScoresAndLevelsFindTheRowTheyHaveReached) {
  tables.put("rps_bonus", "_id | _winCount", {"7 | 3", "8 | 5", "9 | 10"});
  // 4 wins are halfway from 3 to 5, so the gauge shows 0.33 * 1.5 = 0.495.
  for (const auto [wins, gauge] :
       {std::pair{0, 0.f}, {3, 0.33f}, {4, 0.495f}, {5, 0.66f}, {7, 0.792f}, {10, 1.f}, {11, 1.f}})
    EXPECT_FLOAT_EQ(store.GetRPSStreakValue(wins), gauge) << wins;
  EXPECT_EQ(store.GetRPSStreakID(2), 0);
  EXPECT_EQ(store.GetRPSStreakID(5), 8);

  // A row of day 2 stands between those of day 1 and must not be taken for a score of 250.
  tables.put("penalty_reward", "day_of_week | score", {"1 | 100", "1 | 200", "2 | 150", "1 | 300"});
  for (const int score : {200, 250}) EXPECT_EQ(store.GetMinigamePenaltyReward(1, score)->score, 200);
  EXPECT_EQ(store.GetMinigamePenaltyReward(1, 99), nullptr);

  tables.put("gambler_info", "limitExp | rewardItemInfo.reward_ItemType", {"0 | 0", "100 | 0", "300 | 3"});
  for (const auto [exp, level] : {std::pair{-1, 1}, {99, 1}, {100, 2}, {300, 3}, {9999, 3}})
    EXPECT_EQ(store.ExpToUserGamblerLevel(exp), level) << exp;
  // Level 2 is next but pays nothing, so the two lookups part here: one names level 2, the other
  // goes on to level 3.
  EXPECT_EQ(store.GetNextUserGamblerLevelInfo(0), store.GetUserGamblerInfo(2));
  EXPECT_EQ(store.GetNextUserGamblerLevelInfo(150), nullptr);
  EXPECT_EQ(store.GetNextUserGamblerInfo(50), store.GetUserGamblerInfo(3));
  EXPECT_EQ(store.GetNextUserGamblerInfo(300), nullptr);
}

}  // namespace
