#include "data/tables/dice_tables.h"

#include <gmock/gmock.h>

#include "data/records/rows_dice.h"
#include "data/tables/test_tables.h"

namespace {

struct DiceTablesTest : testing::Test {
  TestTables tables;
  DataManager& store = DataManager::get();
};

TEST_F(DiceTablesTest, EnchantingCostsWithinTheDicesRange) {
  DICE_ENCHANT_GOLD gold{.itemInfoID = 5};
  for (int grade = 0; grade < 10; ++grade) gold.sell_value[grade] = 100 + grade;
  tables.add<DICE_ENCHANT_GOLD>({gold, {.itemInfoID = 6, .sell_value{1}}});
  tables.add<DICE_ENCHANT_INFO>({{.itemInfoID = 5, .enchantValueMin = 1, .enchantValueMax = 11}});
  for (const auto [dice, grade, cost] :
       {std::array{5, 0, 100}, {5, 9, 109}, {5, 10, 0}, {5, -1, 0}, {6, 0, 0}, {7, 0, 0}})
    EXPECT_EQ(store.GetDiceEnchantGoldNeedValue(dice, grade), cost) << dice << " " << grade;
}

TEST_F(DiceTablesTest, ADustBelongsToTheLastDiceThatNamesIt) {
  tables.add<DICE_ENCHANT_DICE_DUST>({{1, 40, {}}, {2, 41, {}}, {3, 40, {}}});
  EXPECT_EQ(store.GetDiceDustOwnerDiceInfoID(40), 3);
  EXPECT_EQ(store.GetDiceDustOwnerDiceInfoID(42), 0);
  EXPECT_EQ(store.GetDiceDustItemInfoID(1), 40);
}

TEST_F(DiceTablesTest, AbilitiesByGrade) {
  tables.add<ITEM_DICE>({{.itemInfoID = 9, .abilityIndex = 2}});
  DICE_ABILITY_INFO info;
  info.abilityInfo[0] = {-1, {5, 5}};
  info.abilityInfo[1] = {30, {0, 7}};
  tables.add<DICE_ABILITY_INFO>("Dice_Ability_2", {{}, info});
  EXPECT_EQ(store.GetDiceAbilityIdx(9, 1, 30), 7);
  EXPECT_EQ(store.GetDiceAbilityIdx(9, 1, 31), -1);
  EXPECT_EQ(store.GetDiceAbilityIdx(9, 10, 30), -1);
  EXPECT_EQ(store.GetDiceAbilityCount(2, 0), 0);
  EXPECT_EQ(store.GetDiceAbilityCount(2, 1), 1);
  EXPECT_EQ(store.GetDiceAbility(2, 1, 1).value, 7);
  EXPECT_EQ(store.GetDiceAbility(3, 1, 1).type, -1);
}

TEST_F(DiceTablesTest, FourTreasuresAreShown) {
  tables.add<DICE_REWARD_INFO>("Dice_Reward_1", {{1}, {2}, {3}, {4}, {5}, {6}});
  tables.add<DICE_REWARD_INFO>("Dice_Reward_2", {{1}, {2}});
  EXPECT_EQ(store.GetDiceTreasureRewardItem(1).size(), 4u);
  EXPECT_EQ(store.GetDiceTreasureRewardItem(2).size(), 2u);
  EXPECT_EQ(store.GetDiceTreasureRewardItem(3).size(), 0u);
}

}  // namespace
