/*
 * Checks that loading picks up the files as they stand, once, until the store is cleared.
 */
#include "data/tables/data_manager.h"

#include "data/tables/test_tables.h"

namespace {

using DataManagerTest = TablesTest;

TEST_F(DataManagerTest, LoadingReadsThePresentFiles) {
  // Looks before the file has rows, so the 1 below proves that LoadData() reads afresh.
  EXPECT_TRUE(DataManager::get()._itemDiceMap.empty());
  tables.put("Item_Dice", "itemInfoID", {"1"});
  DataManager::get().LoadData();
  EXPECT_EQ(DataManager::get()._itemDiceMap.size(), 1u);

  tables.put("Item_Dice", "itemInfoID", {"2"});
  DataManager::get().LoadData();
  EXPECT_EQ(DataManager::get()._itemDiceMap.size(), 1u) << "it is loaded once";
  DataManager::Clear();
  EXPECT_FALSE(DataManager::get().isLoad);
  EXPECT_EQ(DataManager::get()._itemDiceMap.size(), 2u);
}

}  // namespace
