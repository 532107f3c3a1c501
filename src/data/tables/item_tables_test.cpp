#include "data/tables/item_tables.h"

#include <gmock/gmock.h>

#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_collection.h"
#include "data/records/rows_dice.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_mastery.h"
#include "data/tables/test_tables.h"

namespace {

struct ItemTablesTest : TablesTest {};

TEST_F(ItemTablesTest, UserLevels) {
  EXPECT_EQ(store.ExpToUserLevel(50), 1);
  EXPECT_EQ(store.UserLevelToExp(3), 0);

  tables.put("UserLevel", "limitExp", {"0", "100", "300"});
  DataManager::get().LoadData();
  for (const auto [exp, level] : {std::pair{-5, 1}, {0, 1}, {99, 1}, {100, 2}, {299, 2}, {300, 3}, {9999, 3}})
    EXPECT_EQ(store.ExpToUserLevel(exp), level) << exp;
  for (const auto [level, exp] : {std::pair{0, 0}, {1, 0}, {3, 300}, {4, 300}})
    EXPECT_EQ(store.UserLevelToExp(level), exp) << level;
  EXPECT_TRUE(store.CheckUserLevelUp(150, 50));
  EXPECT_EQ(store.GetUserLevelInfo(4), nullptr);
  EXPECT_EQ(store.GetUserLevelInfo(0), nullptr);
}

TEST_F(ItemTablesTest, EachKindOfItemHasItsTable) {
  tables.put("Item_Dice", "itemInfoID", {"4"});
  EXPECT_EQ(store.GetItemInfo<ITEM_DICE>(4), store._itemDiceMap.find(4));
  EXPECT_EQ(store.GetItemInfo<ITEM_GOODS>(4), nullptr);
}

TEST_F(ItemTablesTest, OneRowTellsWhereACurrencyComesFrom) {
  tables.put("Client/item_get_info", "itemType | itemInfoID | itemDesc",
             {"3 | -1 | gold", "5 | -1 | dust", "5 | 7 | seven"});
  EXPECT_EQ(store.GetItemGetInfo(Define::ITEM_TYPE::ITEM_TYPE_GOLD, 12345)->itemDesc, "gold");
  EXPECT_EQ(store.GetItemGetInfo(Define::ITEM_TYPE::ITEM_TYPE_DUST, 7)->itemDesc, "seven");
  EXPECT_EQ(store.GetItemGetInfo(Define::ITEM_TYPE::ITEM_TYPE_DUST, 8), nullptr);
}

TEST_F(ItemTablesTest, BoostsRunThroughTheirLastSecond) {
  tables.put("boost_data", "id | ItemType | startTime | endTime",
             {"3 | 7 | -1 | 2024-02-01", "5 | 8 | -1 | 2024-01-31", "9 | 7 | -1 | -1"});
  TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2024-02-01"));
  EXPECT_EQ(store.GetRecentItemBoostId(), 3);
  TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2024-02-01") + 1);
  EXPECT_EQ(store.GetRecentItemBoostId(), 0);
  EXPECT_EQ(store.GetItemBoostData(7).size(), 2u);

  tables.put("dice_boost_ability_2", "abilityType | abilityValue[0] | abilityValue[7]",
             {"6 | 10 | 0", "6 | 12 | -3", "5 | 99 | 99"});
  for (const auto [type, level, value] :
       {std::array{8, 1, 12}, {8, 8, 0}, {8, 9, 0}, {8, 0, 0}, {7, 1, 0}, {1, 1, 0}})
    EXPECT_EQ(store.GetItemBoostAbilityValue(type, 2, 6, level), value) << type << " " << level;
}

TEST_F(ItemTablesTest, GoodsThatExcludeEachOther) {
  tables.put("Goods_Equip_Groups", "types", {"1;2", "2;3", "4"});
  EXPECT_THAT(store.GetGoodsEquipGroup(2), testing::ElementsAre(1, 3));
  EXPECT_THAT(store.GetGoodsEquipGroup(4), testing::IsEmpty());
  EXPECT_THAT(store.GetGoodsEquipGroup(5), testing::IsEmpty());
}

TEST_F(ItemTablesTest, MasteriesStayOpenFromTheirDateOn) {
  tables.put("Mastery_Items", "_masteryType | _masteryId | _openDate | _itemType",
             {"0 | 1 | -1 | 70", "2 | 2 | 2024-02-01 | 5", "2 | 3 | 2024-02-02 | 5"});
  tables.put("Item_Character", "itemInfoID | backwardID", {"6 | 5"});
  TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2024-02-01"));
  EXPECT_EQ(store.GetOpenMasteryTable(Define::MASTERY_TYPE::ALL).size(), 2u);
  EXPECT_EQ(store.GetOpenMasteryTable(Define::MASTERY_TYPE::CHARACTER).size(), 1u);
  EXPECT_EQ(store.GetMasteryInfoByType(Define::MASTERY_TYPE::CHARACTER, 6)->_masteryId, 2);
  EXPECT_EQ(store.GetMasteryInfoByType(Define::MASTERY_TYPE::GOODS, 5), nullptr);
}

TEST_F(ItemTablesTest, BooksAndNotes) {
  tables.put("book_item_open_setting", "itemType | itemId | openTime",
             {"7 | 1 | 2024-02-01", "7 | 2 | -1", "7 | 3 | 2024-02-02"});
  TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2024-02-01"));
  EXPECT_TRUE(store.IsOpenItem(7, 1));
  EXPECT_TRUE(store.IsOpenItem(7, 2));
  EXPECT_FALSE(store.IsOpenItem(7, 3));
  EXPECT_FALSE(store.IsOpenItem(7, 4));
  EXPECT_EQ(store.GetBookItemCloseList(7).size(), 1u);

  tables.put("note_dice", "m_note_type | m_chapter_id | m_idx", {"3 | 10001 | 1", "1 | 10001 | 2"});
  EXPECT_EQ(store.GetResearchNoteList(Define::NOTE_TYPE::DICE).size(), 2u);
  EXPECT_EQ(store.GetResearchNoteListByChapterId(10001, 2)->m_note_type, 1);
  EXPECT_EQ(store.GetResearchNoteListByChapterId(20001, 2), nullptr);
  EXPECT_EQ(store.GetResearchNoteListByChapterId(-1, 2), nullptr);

  tables.put("makeItem_Info_limit", "detailIndex", {"4"});
  tables.put("makeItem_Detail_4", "index", {"3", "1", "2"});
  EXPECT_EQ(store.GetMakeItemDetailInfo(4)[0].index, 1);
  EXPECT_TRUE(store.GetMakeItemDetailInfo(5).empty());
  EXPECT_EQ(tables.reads["makeItem_Detail_5"], 0) << "nothing is made of it";
}

}  // namespace
