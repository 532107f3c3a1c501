#include "data/tables/collection_tables.h"

#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_collection.h"
#include "data/tables/test_tables.h"

namespace {

struct CollectionTablesTest : TablesTest {};

TEST_F(CollectionTablesTest, BooksOpenTheirItemsInTime) {
  tables.put("book_item_open_setting", "itemType | itemId | openTime",
             {"8 | 1 | 2024-02-02", "7 | 1 | 2024-02-01", "7 | 2 | -1", "7 | 3 | 2024-02-02"});
  TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2024-02-01"));
  EXPECT_TRUE(store.IsOpenItem(7, 1));
  EXPECT_TRUE(store.IsOpenItem(7, 2));
  EXPECT_FALSE(store.IsOpenItem(7, 3));
  EXPECT_FALSE(store.IsOpenItem(7, 4));
  EXPECT_EQ(store.GetBookItemCloseList(7).size(), 1u);
}

TEST_F(CollectionTablesTest, NotesAreFoundByTheirChapter) {
  tables.put("note_dice", "m_note_type | m_chapter_id | m_idx",
             {"3 | 10001 | 1", "2 | 10002 | 2", "1 | 10001 | 2"});
  EXPECT_EQ(store.GetResearchNoteList(Define::NOTE_TYPE::DICE).size(), 3u);
  EXPECT_EQ(store.GetResearchNoteListByChapterId(10001, 2)->m_note_type, 1);
  EXPECT_EQ(store.GetResearchNoteListByChapterId(20001, 2), nullptr);
  EXPECT_EQ(store.GetResearchNoteListByChapterId(-1, 2), nullptr);
}

TEST_F(CollectionTablesTest, RecipesAreInTheOrderOfTheirIndex) {
  tables.put("makeItem_Info_limit", "detailIndex", {"4"});
  tables.put("makeItem_Detail_4", "index", {"3", "1", "2"});
  EXPECT_EQ(store.GetMakeItemDetailInfo(4)[0].index, 1);
  EXPECT_TRUE(store.GetMakeItemDetailInfo(5).empty());
  EXPECT_EQ(tables.reads["makeItem_Detail_5"], 0) << "nothing is made of it";
}

}  // namespace
