#include "text/goods_texts.h"

#include <gtest/gtest.h>

#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/match_player.h"
#include "data/tables/test_tables.h"
#include "testing/log_watch.h"
#include "text/test_texts.h"

namespace {

struct GoodsTextsTest : testing::Test {
  TestTables tables;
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
    TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2024-02-01"));
    tables.put("Item_Goods", "itemInfoID | type | grade | levelIndex | rate[0] | rate[1] | desc",
               {"1 | 7 | 3 | 1 | 12 | 20 | one", "2 | 7 | 3 | 1 | 12,3 | 20,5 | two",
                "3 | 7 | 3 | 1 | 12 | 20 | first", "4 | 199 | 3 | 1 | 12 | 20 | one",
                "5 | 7 | 3 | 1 | 1,2,3,4,5 | 20 | odd", "6 | 7 | 3 | 1 | x | 20 | one"});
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
  const std::pair<GoodsDesc, const char*> cases[] = {
      {{.itemInfoID = 1}, "Works at 12%"},
      {{.itemInfoID = 1, .level = 2, .transcendGrade = 1, .transcendAbilityID = 1}, "Works at 27%"},
      {{.itemInfoID = 1, .abilityPlusValue = 3, .abilityMinusValue = -2},
       "Works at 12%[93F824](+3)[-][DB1E20](-2)[-]"},
      {{.itemInfoID = 3, .abilityPlusValue = 3}, "12% first"},
      {{.itemInfoID = 1, .masteryAbilityGoodsActiveRateDecreaseValue = 2}, "Works at 10%"},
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

TEST_F(GoodsTextsTest, MoreLinesOfASecondEffectAndAnEvent) {
  tables.put("Item_Goods_Sub", "targetGoodsItemInfoId | desc | rate[0]", {"1 | more | 8,9"});
  tables.put("EventBuff_Goods", "index | grade | activeRate | desc | start_time | end_time",
             {"1 | 5 | 3 | event | 2024-01-01 | 2025-01-01"});
  EXPECT_EQ(strings().GetGoodsDesc({.itemInfoID = 1}), "Works at 15%\nand 8, 9\nEvent!");
}

TEST_F(GoodsTextsTest, NowAndAtMost) {
  EXPECT_EQ(strings().GetGoodsMaxInfo(1, 1, 1, true), "14 of 50");
  EXPECT_EQ(strings().GetGoodsMaxInfo(1, 1, 0, false), "12 of 20");
  EXPECT_EQ(strings().GetGoodsMaxInfo(2, 1, 0, false), "12, 3 of 20, 5");
  EXPECT_EQ(strings().GetGoodsMaxInfo(99, 1, 0, false), "");
}

TEST(AbilityTexts, StarsSayTheirMetalInShortOrInFull) {
  using T = Define::ITEM_TYPE;
  const TestTexts texts{{"s2987", "{0}*"},
                        {"s2989", " Gold"},
                        {"s2991", " Diamond"},
                        {"SKILLCARD_PLUS", "+"},
                        {"SKILLCARD_BLACK", "B"}};
  const struct {
    int32_t type, grade;
    const char *inShort, *inFull;
  } cases[] = {
      {T::ITEM_TYPE_CHARACTER, 0, "2*", "2*"},  {T::ITEM_TYPE_CHARACTER, 4, "5*G", "5* Gold"},
      {T::ITEM_TYPE_CHARACTER, 7, "6*", "6*"},  {T::ITEM_TYPE_CHARACTER, 10, "6*D", "6* Diamond"},
      {T::ITEM_TYPE_CHARACTER, 11, "6*", "6*"}, {T::ITEM_TYPE_DICE, 4, "4*", "4*"},
      {T::ITEM_TYPE_SKILLCARD, 6, "6*", "6*"},  {T::ITEM_TYPE_SKILLCARD, 8, "6* B", "6*"},
      {T::ITEM_TYPE_GOODS, 3, "5*", "5*"},      {T::ITEM_TYPE_GOLD, 3, "", ""},
  };
  for (const auto& [type, grade, inShort, inFull] : cases) {
    EXPECT_EQ(strings().GetStarString(type, grade, true), inShort);
    EXPECT_EQ(strings().GetStarString(type, grade, false), inFull);
  }
}

TEST(AbilityTexts, TitlesQuoteTheirOwnValuesOrThoseOfTheirGoods) {
  expectError("GetCharacterTitleDesc null 4");
  TestTables tables;
  const TestTexts texts{{"own", "{0} and {2}"}, {"of_goods", "{0}, {1}"}};
  tables.put(
      "char_title",
      "index | goodsID | descStrID | titleAbilityInfo[0].abilityValue | titleAbilityInfo[2].sysbuffValue",
      {"1 | -1 | own | 5 | 8", "2 | 3 | of_goods | 0 | 0", "3 | 4 | of_goods | 0 | 0"});
  tables.put("Item_Goods", "itemInfoID | rate[0]", {"3 | 10,20"});
  EXPECT_EQ(strings().GetCharacterTitleDesc(1), "5 and 8");
  EXPECT_EQ(strings().GetCharacterTitleDesc(2), "10, 20");
  EXPECT_EQ(strings().GetCharacterTitleDesc(3), "");
  EXPECT_EQ(strings().GetCharacterTitleDesc(9), "");
}

}  // namespace
