#include "rules/dice_rules.h"

#include <gmock/gmock.h>

#include "data/tables/test_tables.h"

namespace {

using namespace ExtensionDefine;
using testing::ElementsAre;
using DiceRules = TablesTest;

TEST_F(DiceRules, OnlyOpenSocketsCountAndTheNextClosedOneIsOpened) {
  tables.put("Item_Dice", "itemInfoID | openDate | holeCount", {"1 | 2024-01-01 | 3", "2 | 2024-01-01 | 2"});
  struct Case {
    int32_t dice;
    std::array<int64_t, 3> holes;
    int32_t open, filled, locked;
    DICE_HOLE::Type next;
  };
  for (const Case& one : {Case{1, {0, 7, -1}, 2, 1, 1, DICE_HOLE::HOLE_3},
                          {2, {0, 7, -1}, 2, 1, 0, DICE_HOLE::HOLE_NA},
                          {2, {-1, -1, 5}, 0, 0, 2, DICE_HOLE::HOLE_1},
                          {9, {0, 7, -1}, 0, 0, 0, DICE_HOLE::HOLE_NA}}) {
    USER_ITEM_DICE dice;
    dice.iteminfo_dice_ID = one.dice;
    dice.hole = one.holes;
    const ITEM_DICE* info = store._itemDiceMap.find(one.dice);
    EXPECT_THAT((std::array{GetHoleCount(dice), GetEquippedHoleCount(dice), GetLockHoleCount(dice)}),
                ElementsAre(one.open, one.filled, one.locked));
    EXPECT_EQ(GetLockDiceHole(dice, info != nullptr ? *info : ITEM_DICE()), one.next);
  }
}

TEST_F(DiceRules, AnyOpenSocketIsWorkmanship) {
  USER_ITEM_DICE dice;
  EXPECT_FALSE(HaveWorkmanship(dice));
  dice.hole = {-1, 0, -1};
  EXPECT_TRUE(HaveWorkmanship(dice));
  EXPECT_FALSE(IsWorkmanshipByDiceHole(dice, DICE_HOLE::HOLE_1));
  EXPECT_TRUE(IsWorkmanshipByDiceHole(dice, DICE_HOLE::HOLE_2));
  EXPECT_FALSE(IsWorkmanshipByDiceHole(dice, DICE_HOLE::MAX_COUNT));
}

}  // namespace
