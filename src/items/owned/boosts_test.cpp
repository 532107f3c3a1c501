#include "items/owned/boosts.h"

#include <gmock/gmock.h>

#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/tables/test_tables.h"
#include "items/owned/inventory.h"
#include "testing/log_watch.h"

namespace {

using enum Define::ITEM_TYPE::Type;

// The player owns the dice 1 with a star and a closed second hole, and the dice 2.
struct Boosts : TablesTest {
  Boosts() {
    at("2026-06-01");
    tables.put("Item_Dice", "itemInfoID", {"1", "2"});
    USER_ITEM_DICE dice;
    dice.seq = 1;
    dice.iteminfo_dice_ID = 1;
    dice.enchant_value = 1;
    dice.hole = {0, -1, -1};
    inventory().AddDice(dice);
    dice.seq = 2;
    dice.iteminfo_dice_ID = 2;
    dice.enchant_value = 0;
    inventory().AddDice(dice);
  }
  static void at(const char* date, int seconds = 0) {
    TimeManager::SetUTCStandard(TimeManager::ToUTCTime(date) + seconds);
  }
  void put(std::initializer_list<std::string_view> rows) {
    tables.put("boost_data",
               "id | ItemType | value | level | ItemId | ItemGrade | ItemPlus | startTime | endTime", rows);
  }
  static std::pair<int, int> applied() {
    int32_t value = 0, level = 0, ability = 0;
    util::GetUserItemBoostValue(ITEM_TYPE_DICE, value, level, ability);
    return {value, level};
  }
};

TEST_F(Boosts, TheOneThatLastsLongestAppliesThenTheLargest) {
  put({"1 | 8 | 9 | 1 | 1 | 1 | 0 | 2026-05-01 | 2026-06-10",
       "2 | 8 | 5 | 2 | 1 | 1 | 0 | 2026-05-01 | 2026-06-20",
       "3 | 8 | 7 | 3 | 2 | 0 | 0 | 2026-05-01 | 2026-06-20",
       "4 | 8 | 99 | 4 | 2 | 5 | 0 | 2026-05-01 | 2026-07-20"});
  EXPECT_EQ(applied(), std::pair(7, 3));
  EXPECT_EQ(boosts::offered(ITEM_TYPE_DICE).size(), 1u);
  at("2026-06-20");
  EXPECT_EQ(applied(), std::pair(7, 3)) << "its last second";
  at("2026-06-20", 1);
  EXPECT_EQ(applied(), std::pair(0, 0));
}

TEST_F(Boosts, OfTwoThatAreAlikeTheFirstInTheTableApplies) {
  put({"7 | 8 | 5 | 2 | 1 | 1 | 0 | 2026-05-01 | 2026-06-20",
       "3 | 8 | 5 | 1 | 1 | 1 | 0 | 2026-05-01 | 2026-06-20"});
  EXPECT_EQ(applied(), std::pair(5, 2));
}

TEST_F(Boosts, OnlyAnOpenHoleCountsAsOwned) {
  put({"1 | 8 | 9 | 1 | 1 | 1 | 1 | 2026-05-01 | 2026-06-10",
       "2 | 8 | 9 | 2 | 1 | 1 | 2 | 2026-05-01 | 2026-06-10",
       "3 | 8 | 9 | 3 | 1 | 1 | 9 | 2026-05-01 | 2026-06-10"});
  EXPECT_EQ(util::IsExistBoostData(), 1);
}

TEST_F(Boosts, TheMarkComesBackWithABetterItem) {
  // The player doesn't have what the newer one is for.
  put({"4 | 8 | 9 | 3 | 2 | 0 | 0 | 2026-05-01 | 2026-06-10",
       "5 | 8 | 9 | 3 | 2 | 5 | 0 | 2026-05-01 | 2026-06-10"});
  EXPECT_TRUE(util::IsBoostNew());
  boosts::newestSeen.set(4);
  boosts::levelsSeen.set("[-1,-1,3,-1]");
  EXPECT_FALSE(util::IsBoostNew());
  util::UpdateBoostData(ITEM_TYPE_DICE, 2, 0);
  EXPECT_FALSE(util::IsBoostNew()) << "the popup has shown this level";
  boosts::levelsSeen.set("[-1,-1,2,-1]");
  util::UpdateBoostData(ITEM_TYPE_DICE, 1, 0);
  EXPECT_FALSE(util::IsBoostNew()) << "another dice";
  util::UpdateBoostData(ITEM_TYPE_DICE, 2, 0);
  EXPECT_TRUE(util::IsBoostNew());

  boosts::levelsSeen.set("{}");
  expectError("[UpdateBoostData] error{}");
  util::UpdateBoostData(ITEM_TYPE_DICE, 2, 0);
}

}  // namespace
