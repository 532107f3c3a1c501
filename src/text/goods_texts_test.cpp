/*
 * Checks the descriptions of goods against small tables and texts made for the purpose. The
 * fixture sets the clock and fills the tables that the tests share, and single tests add rows for
 * expiry, a second effect or an event. The expected numbers are sums of the rates, bonuses and
 * increases in those rows.
 */
#include "text/goods_texts.h"

#include <gtest/gtest.h>

#include "core/time_manager.h"
#include "data/records/match_player.h"
#include "data/records/rows_goods.h"
#include "data/tables/data_manager.h"
#include "data/tables/test_tables.h"
#include "text/goods_short_text.h"
#include "text/test_texts.h"

namespace {

struct GoodsTextsTest : testing::Test {
  TestTables tables;
  // The texts are as short as possible, and {0} is the chance in those that describe goods. The
  // last placeholder takes what was gathered, which is empty outside a match.
  TestTexts texts{{{"one", "Works at {0}%{1}"},
                   {"two", "{0}% for {1}{2}"},
                   {"first", "{0}% first"},
                   {"one_ingame", "Works at {0}%, has {1}"},
                   {"odd", "Odd {0}."},
                   {"expired", "Gone"},
                   {"more", "and {0}, {1}"},
                   {"event", "Event!"},
                   {"GOODS_MAX_ENCHANT_VAL1", "{0} of {1}"},
                   {"GOODS_MAX_ENCHANT_VAL2", "{0}, {1} of {2}, {3}"}}};

  GoodsTextsTest() {
    // The date lies within the event that a later test adds, so that event counts as running.
    TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2024-02-01"));
    tables.put("Item_Goods", "itemInfoID | type | grade | levelIndex | rate[0] | rate[1] | desc",
               {"1 | 7 | 3 | 1 | 12 | 20 | one", "2 | 7 | 3 | 1 | 12,3 | 20,5 | two",
                "3 | 7 | 3 | 1 | 12 | 20 | first", "4 | 199 | 3 | 1 | 12 | 20 | one",
                "5 | 7 | 3 | 1 | 1,2,3,4,5 | 20 | odd", "6 | 7 | 3 | 1 | x | 20 | one"});
    // Two rows make level 2 the last one, which matches the two rates of the goods.
    tables.put("GoodsLevel_1", "limitExp", {"0", "100"});
    tables.put("transcend_info", "grade | increase_probability", {"1 | 2", "6 | 30"});
    tables.put("transcend_ability_info", "ability_id | ability_type | ability_value1",
               {"1 | 1 | 5", "2 | 2 | 7"});
  }
};

TEST_F(GoodsTextsTest, WhatGoodsDo) {
  tables.put("Item_Goods_Limit", "id | descKey", {"2 | expired"});
  const USER_ITEM_ADDITIONAL_VALUE gathered{._gt_big_red_button_value = 9};
  const int64_t past = now() - 1;
  // The 27% are 20 at level 2, 2 for transcend grade 1 and 5 from ability 1; the 70% are 12 + 1 +
  // 20 + 40 - 3. Goods 2 are gone after their term, while goods 1 have no row for expiry and keep
  // their text. Level 0 has no values, so its text cannot be filled and shows its placeholders.
  const std::pair<GoodsDesc, const char*> cases[] = {
      {{.itemInfoID = 1}, "Works at 12%"},
      {{.itemInfoID = 1, .level = 2, .transcendGrade = 1, .transcendAbilityID = 1}, "Works at 27%"},
      {{.itemInfoID = 1, .abilityPlusValue = 3, .abilityMinusValue = -2},
       "Works at 12%[93F824](+3)[-][DB1E20](-2)[-]"},
      {{.itemInfoID = 3, .abilityPlusValue = 3}, "12% first"},
      {{.itemInfoID = 1,
        .mapAbilityValue = 1,
        .masteryAbilityGoodsActiveRateIncreaseValue = 20,
        .masteryAbilityGoodsActiveRateDecreaseValue = 3,
        .playInfoGoodsRate = 40},
       "Works at 70%"},
      {{.itemInfoID = 2, .transcendAbilityID = 2}, "12% for 10"},
      {{.itemInfoID = 2, .termTimeLimit = past}, "Gone"},
      {{.itemInfoID = 1, .termTimeLimit = past}, "Works at 12%"},
      {{.itemInfoID = 4, .paramAdditionalValue = &gathered, .isInGame = true}, "Works at 12%, has 9"},
      {{.itemInfoID = 4, .isInGame = true}, "Works at 12%, has 0"},
      {{.itemInfoID = 5}, "Odd ."},
      {{.itemInfoID = 6}, "Works at 0%"},
      {{.itemInfoID = 1, .level = 0}, "Works at {0}%{1}"},
      {{.itemInfoID = 99}, ""},
  };
  for (const auto& [goods, text] : cases) EXPECT_EQ(strings().GetGoodsDesc(goods), text) << goods.itemInfoID;
}

TEST_F(GoodsTextsTest, AShortTextTellsTheStrengthOfTheLevel) {
  // The row is a copy, so a short text can be set without changing the table.
  ITEM_GOODS row = *DataManager::get()._itemGoodsMap.find(2);
  row.shortDesc = "first";
  EXPECT_EQ(goodsShortText(row, 2, 0), "5% first");
  // Ability 2 adds its 7 to the 5 of level 2.
  EXPECT_EQ(goodsShortText(row, 2, 2), "12% first");
  // Only the beginning is compared, 12 + 40, because the table gives these goods no short text.
  EXPECT_TRUE(goodsShortText({.itemInfoID = 2, .playInfoGoodsRate = 40}).starts_with("52%: "));
  row.shortDesc = "expired";
  // A text without placeholders simply leaves the strength out.
  EXPECT_EQ(goodsShortText(row, 2, 0), "Gone");
}

TEST_F(GoodsTextsTest, MoreLinesOfASecondEffectAndAnEvent) {
  tables.put("Item_Goods_Sub", "targetGoodsItemInfoId | desc | rate[0]", {"1 | more | 8,9"});
  // The goods have grade 3 and the event grade 5, because events are looked up by stars. Its rate
  // of 3 raises the chance from 12 to 15.
  tables.put("EventBuff_Goods", "index | grade | activeRate | desc | start_time | end_time",
             {"1 | 5 | 3 | event | 2024-01-01 | 2025-01-01"});
  EXPECT_EQ(strings().GetGoodsDesc({.itemInfoID = 1}), "Works at 15%\nand 8, 9\nEvent!");
}

TEST_F(GoodsTextsTest, NowAndAtMost) {
  // Now it is 12 and 2 for grade 1, at most 20 and 30 for the highest grade.
  EXPECT_EQ(strings().GetGoodsMaxInfo(1, 1, 1, true), "14 of 50");
  EXPECT_EQ(strings().GetGoodsMaxInfo(1, 1, 0, false), "12 of 20");
  // The second value grows from 3 to 5, so the text with four numbers is chosen.
  EXPECT_EQ(strings().GetGoodsMaxInfo(2, 1, 0, false), "12, 3 of 20, 5");
  EXPECT_EQ(strings().GetGoodsMaxInfo(99, 1, 0, false), "");
}

}  // namespace
