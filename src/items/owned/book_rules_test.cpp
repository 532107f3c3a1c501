#include "items/owned/book_rules.h"

#include "data/records/define.h"
#include "items/owned/test_owned.h"

namespace {

using BookRules = OwnedTest;

TEST_F(BookRules, ACharacterGrowsOnlyAsFarAsTheOpenRowsSay) {
  tables.put("character_book", "iteminfo_id | max_grade | openTime",
             {"1 | 7 | 2020-01-01", "1 | 9 | 2099-01-01", "2 | 9 | 2099-01-01"});
  EXPECT_EQ(util::GetCharMaxGrade(1, 10), 7);
  EXPECT_EQ(util::GetCharMaxGrade(2, 10), 10);
  EXPECT_TRUE(util::IsExistCharInBookTime(1) && util::IsExistCharInBookTime(3));
  EXPECT_FALSE(util::IsExistCharInBookTime(2));
}

TEST_F(BookRules, SingleItemsCanBeBannedOrStillClosed) {
  tables.put("goods_book", "type | min_grade | max_grade | lst_ban_id | openTime",
             {"1 | 1 | 2 | 11 | 2020-01-01", "2 | 1 | 2 | | 2099-01-01"});
  tables.put("skillcard_book", "equip_group | min_level | max_level | season | lst_ban_id | openTime",
             {"1 | 1 | 2 | 3 | 11 | 2020-01-01", "2 | 1 | 2 | 03 | | 2020-01-01"});
  tables.put("book_item_open_setting", "itemType | itemId | openTime",
             {"22 | 12 | 2099-01-01", "9 | 12 | 2099-01-01", "22 | 13 | 2020-01-01", "9 | 13 | 2020-01-01"});
  for (const auto& [id, kind, grade, isOpen] : {std::tuple{10, 1, 2, true},
                                                {10, 1, 3, false},
                                                {10, 2, 2, false},
                                                {11, 1, 2, false},
                                                {12, 1, 2, false},
                                                {13, 1, 1, true}}) {
    EXPECT_EQ(util::IsOpenGoodsInBook(id, kind, grade), isOpen) << id << ' ' << kind << ' ' << grade;
    EXPECT_EQ(util::IsOpenSkillCardInBook(id, kind, grade, 3), isOpen) << id << ' ' << kind << ' ' << grade;
  }
}

TEST_F(BookRules, TheDrawOfDustStaysAtItsLastStep) {
  tables.put("Item_Dice", "itemInfoID", {"1"});
  tables.put("GachaMall_info", "tabType", {"0", "1", "2", "3"});
  tables.put("GachaMall_3",
             "productID | priceCountIncreaseValue | priceCountMax | gachaProbID[0] | gachaProbID[1] | "
             "gachaProbID[9]",
             {"30 | 0 | 0 | 1 | 2 | 3", "31 | 5 | 1 | 1 | 2 | 3"});
  tables.put("Client/TicketDetail_Dicedust", "index | lstTicketContainsID", {"1 | 5;6", "2 | 7", "3 | 8"});
  for (const auto [product, bought, dice] : {std::array{30, 0, 5}, {30, 12, 8}, {31, 12, 7}})
    EXPECT_EQ(util::fixedGachaDice(product, bought), dice) << product << ' ' << bought;
}

}  // namespace
