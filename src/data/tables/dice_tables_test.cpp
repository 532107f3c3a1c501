/*
 * Each test writes small tables, then asks the store and compares the answers. The cases sit
 * mainly at the edges: grades just outside a range, repeated rows, absent rows and a table under
 * its second name.
 */
#include "data/tables/dice_tables.h"

#include <gmock/gmock.h>

#include "data/records/rows_dice.h"
#include "data/tables/test_tables.h"
#include "testing/log_watch.h"

namespace {

struct DiceTablesTest : TablesTest {};

TEST_F(DiceTablesTest, EnchantingCostsWithinTheDicesRange) {
  tables.put("Dice_Enchant", "itemInfoID | enchantValueMin | enchantValueMax", {"5 | 3 | 9", "8 | 0 | 99"});
  tables.put("Dice_Enchant_Gold",
             "itemInfoID | sell_value[1] | sell_value[2] | sell_value[8] | sell_value[9]",
             {"5 | 101 | 102 | 108 | 109", "6 | 1 | 1 | 1 | 1", "8 | 1 | 1 | 1 | 1"});
  // Dice 6 has prices but no range, and dice 7 has neither. The range of dice 8 admits grade -1,
  // so there the 0 has to come from the bounds check on the prices.
  for (const auto [dice, grade, cost] : {std::array{5, 1, 0},
                                         {5, 2, 102},
                                         {5, 8, 108},
                                         {5, 9, 0},
                                         {6, 2, 0},
                                         {7, 2, 0},
                                         {8, -1, 0},
                                         {8, 10, 0}})
    EXPECT_EQ(store.GetDiceEnchantGoldNeedValue(dice, grade), cost) << dice << " " << grade;
}

TEST_F(DiceTablesTest, ADustBelongsToTheLastDiceThatNamesIt) {
  tables.put("Dice_Enchant_Dice_Dust", "itemInfoID | itemInfoID_Dust", {"1 | 40", "2 | 41", "3 | 40"});
  EXPECT_EQ(store.GetDiceDustOwnerDiceInfoID(40), 3);
  EXPECT_EQ(store.GetDiceDustOwnerDiceInfoID(42), 0);
  EXPECT_EQ(store.GetDiceDustItemInfoID(1), 40);
}

TEST_F(DiceTablesTest, AnAbilityHasAValueForEachGrade) {
  // Announced up front, because the last look-up below asks for index 3, which has no rows, and
  // that logs an error.
  expectError("Not Found GetDiceAbility");
  tables.put("Item_Dice", "itemInfoID | abilityIndex", {"9 | 2"});
  // Two rows for one index, of which the last counts. Were the first used, type 30 would be
  // missing and the count at grade 1 would be 2 instead of 1.
  tables.put("Dice_Ability_2",
             "abilityInfo[0].abilityType | abilityInfo[0].abilityValue[1] | abilityInfo[1].abilityType | "
             "abilityInfo[1].abilityValue[1]",
             {"1 | 1 | 1 | 1", "-1 | 5 | 30 | 7"});
  EXPECT_EQ(store.GetDiceAbilityIdx(9, 1, 30), 7);
  EXPECT_EQ(store.GetDiceAbilityIdx(9, 1, 31), -1);
  EXPECT_EQ(store.GetDiceAbilityIdx(9, 10, 30), -1);
  EXPECT_EQ(store.GetDiceAbilityCount(2, 0), 0);
  EXPECT_EQ(store.GetDiceAbilityCount(2, 1), 1);
  EXPECT_EQ(store.GetDiceAbility(2, 1, 1).value, 7);
  EXPECT_EQ(store.GetDiceAbility(3, 1, 1).type, -1);
}

TEST_F(DiceTablesTest, FourTreasuresAreShown) {
  tables.put("Dice_Reward_1", "rate", {"1", "2", "3", "4", "5", "6"});
  tables.put("Dice_Reward_2", "rate", {"1", "2"});
  EXPECT_EQ(store.GetDiceTreasureRewardItem(1).size(), 4u);
  EXPECT_EQ(store.GetDiceTreasureRewardItem(2).size(), 2u);
  // An index without a table gives an empty span.
  EXPECT_EQ(store.GetDiceTreasureRewardItem(3).size(), 0u);
}

TEST_F(DiceTablesTest, ModelsGoByEitherName) {
  tables.put("Client/Dice_Prefabs", "itemID | prefabName[0]", {"7 | SEVEN"});
  EXPECT_EQ(store.GetDicePrefab(7)->prefabName[0], "SEVEN");
  // Moves the rows to the other name, so the first one no longer exists and cannot answer by
  // accident.
  auto rows = tables.files.extract("Client/Dice_Prefabs");
  rows.key() = "Client/Dice_Templates";
  tables.files.insert(std::move(rows));
  // The store has already read this table under the first name and has to be told to read again.
  store._mapDicePrefabData.reload();
  EXPECT_EQ(store.GetDicePrefab(7)->prefabName[0], "SEVEN");
}

}  // namespace
