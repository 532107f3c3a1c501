#include "data/tables/event_buff_tables.h"

#include <gtest/gtest.h>

#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_event.h"
#include "data/records/user_items.h"
#include "data/tables/test_tables.h"

namespace {

struct EventBuffTablesTest : TablesTest {
  int64_t start = TimeManager::ToUTCTime("2024-01-01");
  int64_t end = TimeManager::ToUTCTime("2024-02-01");
};

TEST_F(EventBuffTablesTest, OnlyTheFirstRowOfACharacterCounts) {
  tables.put("EventBuff_Character", "id | grade | start_time | end_time | stat_value",
             {"1 | 3 | 2024-01-01 | 2024-02-01 | 99", "1 | 2 | 2024-01-01 | 2024-02-01 | 10",
              "1 | 2 | 2024-02-01 | 2024-03-01 | 20", "2 | 2 | 2024-01-01 | -1 | 5"});
  for (const auto [character, time, stat] :
       {std::tuple{1, start - 1, 0}, {1, start, 10}, {1, end - 1, 10}, {1, end, 0}, {2, start, 0}})
    EXPECT_EQ(store.GetCharacterEventStatBuff(character, 2, time), stat) << character << " " << time;
}

TEST_F(EventBuffTablesTest, DiceKeepWhatLowerGradesGive) {
  tables.put("EventBuff_Dice",
             "id | grade | start_time | end_time | gradeAbilityType | gradeAbilityValue | "
             "eventDiceAbilities[0].abilityType | eventDiceAbilities[0].abilityStat | "
             "bonusDiceAbilities[1].abilityType | bonusDiceAbilities[1].abilityStat",
             {"1 | 3 | 2024-01-01 | 2024-02-01 | 6 | 4 | 9998 | -1 | 6 | 30",
              "1 | 2 | 2020-01-01 | 2020-02-01 | 6 | 2 | 6    | 50 | 6 | 50",
              "1 | 1 | 2020-01-01 | 2020-02-01 | 6 | -7 | 6   | 50 | 6 | 50"});
  EXPECT_EQ(store.GetDiceEventStatBuff(6, 1, 3, start), 4 + 2 - 1);
  EXPECT_EQ(store.GetDiceEventStatBuff(5, 1, 3, start), -1);
  EXPECT_EQ(store.GetDiceEventStatBuff(6, 1, 3, end), 0);
  EXPECT_EQ(store.GetDiceEventStatBuff(6, 1, 2, start), 0);

  USER_ITEM_DICE dice;
  dice.iteminfo_dice_ID = 1;
  dice.enchant_value = 2;
  EXPECT_EQ(store.GetDiceEventStatBuff(6, dice, start), 5);
  dice.hole[1] = 7;
  EXPECT_EQ(store.GetDiceEventStatBuff(6, dice, start), 35);
  EXPECT_EQ(store.GetDiceEventStatBuff(5, dice, start), -1) << "the hole strengthens another ability";
}

TEST_F(EventBuffTablesTest, GoodsBuffsLastThroughTheirLastSecond) {
  tables.put("EventBuff_Goods", "index | grade | start_time | end_time", {"1 | 3 | 2024-01-01 | 2024-02-01"});
  EXPECT_TRUE(store.GetGoodsEventStatBuff(1, 3, end));
  EXPECT_FALSE(store.GetGoodsEventStatBuff(1, 3, end + 1));
  EXPECT_FALSE(store.GetGoodsEventStatBuff(1, 2, end));
}

TEST_F(EventBuffTablesTest, ADropDependsOnTheTierOfTheMatch) {
  tables.put("dropitem_event_prob",
             "dropItemID | itemType | dropItemInfoInRookie.itemValue | dropItemInfoInGrand.itemValue",
             {"8 | 3 | 20 | 500", "8 | 4 | 1 | 1"});
  using Play = Define::PLAY_TYPE;
  EXPECT_EQ(store.GetEventDropItem(8, Play::PLAY_TYPE_GRADE_INDIVIDUAL_3_GRAND).drop->itemValue, 500);
  EXPECT_EQ(store.GetEventDropItem(8, Play::PLAY_TYPE_GRADE_INDIVIDUAL_3_ROOKIE).drop->itemValue, 20);
  EXPECT_EQ(store.GetEventDropItem(8, Play::PLAY_TYPE_FREE_INDIVIDUAL_3).itemType, -1);
  EXPECT_EQ(store.GetEventDropItem(9, Play::PLAY_TYPE_GRADE_INDIVIDUAL_3_GRAND).drop, nullptr);
}

}  // namespace
