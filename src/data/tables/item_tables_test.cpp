/*
 * Puts small tables in place and checks what `store` answers from them: levels by experience,
 * items by kind, where a currency comes from, and boosts by time and by ability. `tables` and
 * `store` come from the TablesTest fixture. A test first writes its rows, then asks; the expected
 * numbers mostly sit on the edges of a limit, a date or a level.
 */
#include "data/tables/item_tables.h"

#include <gtest/gtest.h>

#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_dice.h"
#include "data/tables/test_tables.h"

namespace {

struct ItemTablesTest : TablesTest {};

TEST_F(ItemTablesTest, ALevelIsReachedWithItsExperience) {
  EXPECT_EQ(store.ExpToUserLevel(50), 1);
  EXPECT_EQ(store.UserLevelToExp(3), 0);

  tables.put("UserLevel", "limitExp", {"0", "100", "300"});
  // The two questions above met the table while it had no rows, so it is loaded again before the
  // new rows are asked for.
  DataManager::get().LoadData();
  // A limit belongs to the level it opens: 99 is still level 1 and 100 is level 2. Below the first
  // limit the level stays 1, past the last it stays 3.
  for (const auto [exp, level] : {std::pair{-5, 1}, {0, 1}, {99, 1}, {100, 2}, {299, 2}, {300, 3}, {9999, 3}})
    EXPECT_EQ(store.ExpToUserLevel(exp), level) << exp;
  for (const auto [level, exp] : {std::pair{0, 0}, {1, 0}, {3, 300}, {4, 300}})
    EXPECT_EQ(store.UserLevelToExp(level), exp) << level;
  // 150 is level 2 and 50 is level 1, so a level lies between them; 299 shares level 2 with 150.
  EXPECT_TRUE(store.CheckUserLevelUp(150, 50));
  EXPECT_FALSE(store.CheckUserLevelUp(150, 299));
  // The row lookup doesn't clamp as UserLevelToExp does: level 4 has no row, though its experience
  // is given as 300.
  EXPECT_EQ(store.GetUserLevelInfo(4), nullptr);
  EXPECT_EQ(store.GetUserLevelInfo(0), nullptr);
}

TEST_F(ItemTablesTest, AnItemIsLookedUpInTheTableOfItsKind) {
  tables.put("Item_Dice", "itemInfoID", {"4"});
  EXPECT_EQ(store.GetItemInfo<ITEM_DICE>(4), store._itemDiceMap.find(4));
  EXPECT_EQ(store.GetItemInfo<ITEM_GOODS>(4), nullptr);
}

TEST_F(ItemTablesTest, OneRowTellsWhereACurrencyComesFrom) {
  tables.put("Client/item_get_info", "itemType | itemInfoID | itemDesc",
             {"3 | -1 | gold", "5 | -1 | dust", "5 | 7 | seven"});
  // The gold row with -1 answers for whatever id is asked. Dust has to match its id, so 8 finds
  // nothing although dust has a -1 row too.
  EXPECT_EQ(store.GetItemGetInfo(Define::ITEM_TYPE::ITEM_TYPE_GOLD, 12345)->itemDesc, "gold");
  EXPECT_EQ(store.GetItemGetInfo(Define::ITEM_TYPE::ITEM_TYPE_DUST, 7)->itemDesc, "seven");
  EXPECT_EQ(store.GetItemGetInfo(Define::ITEM_TYPE::ITEM_TYPE_DUST, 8), nullptr);
}

TEST_F(ItemTablesTest, BoostsRunThroughTheirLastSecond) {
  tables.put(
      "boost_data", "id | ItemType | startTime | endTime",
      {"3 | 7 | -1 | 2024-02-01", "5 | 8 | -1 | 2024-01-31", "9 | 7 | -1 | -1", "2 | 9 | -1 | 2024-02-01"});
  TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2024-02-01"));
  // Rows 3 and 2 both end at this very second and 3 is the answer. Row 9 has no end and doesn't
  // count, not even one second later when the others are over.
  EXPECT_EQ(store.GetRecentItemBoostId(), 3);
  TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2024-02-01") + 1);
  EXPECT_EQ(store.GetRecentItemBoostId(), 0);
  // The list by item type ignores time: row 3 has ended but is still there beside row 9.
  EXPECT_EQ(store.GetItemBoostData(7).size(), 2u);
}

TEST_F(ItemTablesTest, TheGreatestValueOfABoostsAbilityCounts) {
  tables.put("dice_boost_ability_2", "abilityType | abilityValue[0] | abilityValue[7]",
             {"6 | 10 | 20", "6 | 12 | -3", "6 | 11 | 0", "5 | 99 | 99"});
  // Level 1 reads abilityValue[0], where ability 6 has 10, 12 and 11, so 12 counts; level 8 reads
  // abilityValue[7] and gets 20. Levels 0 and 9 lie outside the eight values and give 0, as do
  // types without a file.
  for (const auto [type, level, value] :
       {std::array{8, 1, 12}, {8, 8, 20}, {8, 9, 0}, {8, 0, 0}, {7, 1, 0}, {1, 1, 0}})
    EXPECT_EQ(store.GetItemBoostAbilityValue(type, 2, 6, level), value) << type << " " << level;
  EXPECT_TRUE(store.GetItemBoostAbilityList(8, 0).empty()) << "most boosts name 0 and have no file";
  tables.put("char_boost_ability_0", "abilityType", {"6"});
  EXPECT_EQ(store.GetItemBoostAbilityList(7, 0).size(), 1u);
}

}  // namespace
