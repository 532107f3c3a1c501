#include "text/ability_texts.h"

#include <gtest/gtest.h>

#include "data/records/define.h"
#include "data/tables/test_tables.h"
#include "testing/log_watch.h"
#include "text/test_texts.h"

namespace {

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
