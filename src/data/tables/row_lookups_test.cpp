// What records answer with the help of the tables.
#include "core/time_manager.h"
#include "data/records/box_gacha.h"
#include "data/records/membership_records.h"
#include "data/records/rows_rank.h"
#include "data/records/theme_map_records.h"
#include "data/records/user_items.h"
#include "data/tables/test_tables.h"

namespace {

struct RowLookups : TablesTest {};

TEST_F(RowLookups, ABoxHoldsWhatWasNotDrawn) {
  tables.put("box_gacha_prob", "index", {"1", "2", "3"});
  USER_BOX_GACHA_INFO box;
  box.ids[1] = 1;
  EXPECT_EQ(box.CurrentItemCount(), 2);
}

TEST_F(RowLookups, ACharacterIsAHologramWhileItsEventRuns) {
  tables.put("EventBuff_Character", "id | grade | start_time | end_time",
             {"1 | 2 | 2024-01-01 | 2024-02-01"});
  const USER_ITEM_CHARACTER character{.iteminfo_char_ID = 1, .grade = 2};
  TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2024-01-01"));
  EXPECT_TRUE(character.IsHologram());
  TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2024-02-01"));
  EXPECT_FALSE(character.IsHologram());
}

TEST_F(RowLookups, AMarksTypeDependsOnTheSeason) {
  tables.put("map_western_mark", "season | id | type", {"1 | 8 | 4"});
  const WESTERN_MARK_INFO mark{.markId = 8};
  EXPECT_EQ(mark.GetMarkType(1), 4);
  EXPECT_EQ(mark.GetMarkType(2), 0);
}

TEST_F(RowLookups, PointsRaiseTheClassOfAMembership) {
  tables.put("membership_class", "classType | priceTier", {"1 | 1", "2 | 2", "3 | 3", "4 | 4"});
  tables.put("PriceTier", "money | priceDollar", {"1 | 9.99", "2 | 29.99", "3 | 99.99", "4 | free"});
  const std::pair<int32_t, int32_t> cases[] = {{9, 0}, {10, 1}, {29, 1}, {30, 2}, {5000, 3}};
  USER_MEMBERSHIP_INFO own;
  for (const auto& [points, classType] : cases) {
    own.accumulatePoint = points;
    EXPECT_EQ(own.NextClassType(), classType) << points;
  }
}

TEST_F(RowLookups, RewardsOfTheLadderKnowTheirSubGrade) {
  tables.put("ladder_point_reward", "season | LP | ladderGrade | ladderSubGrade",
             {"1 | 100 | 2 | 1", "1 | 200 | 2 | 3"});
  tables.put("reward_normal", "rewardSeason | rankMin | rankMax", {"4 | 2 | 200", "4 | 3 | 200"});
  const auto rows = store._dicListLadderPercentRewardInfo.find(4);
  const LADDER_RANK_REWARD_INFO copy = rows[0];
  EXPECT_EQ(LADDER_RANK_REWARD_INFO_EXTENSION::GetSubGrade(rows[0]), 3);
  EXPECT_EQ(LADDER_RANK_REWARD_INFO_EXTENSION::GetSubGrade(rows[1]), -1);
  EXPECT_TRUE(LADDER_RANK_REWARD_INFO_EXTENSION::IsRewardNormal(rows[0]));
  EXPECT_FALSE(LADDER_RANK_REWARD_INFO_EXTENSION::IsRewardNormal(copy));
}

}  // namespace
