// For tests: three characters with two levels, the second of which begins at 100, and the titles for them.
// The book does not show the third character yet.
#pragma once

#include "items/owned/test_owned.h"

struct TitlesTest : OwnedTest {
  TitlesTest() {
    tables.put("Item_Character", "itemInfoID | max_enchant | levelIndex | random_smelt_prob_id",
               {"100 | 10 | 1 | 5", "130 | 10 | 1 | 5", "140 | 10 | 1 | 5"});
    std::string columns, first, second;
    for (int grade = 0; grade < 11; ++grade) {
      const std::string bar = grade > 0 ? " | " : "", name = "levelInfo[" + std::to_string(grade) + "].";
      columns += bar + name + "exp | " + name + "enchantexp";
      first += bar + "0 | 25";
      second += bar + "100 | 50";
    }
    tables.put("Char_Level_Info_1", columns, {first, second});
    const char* step = "1 | 2 | 3 | 500";
    tables.put("Character_EnchantInfo", "active | limitLevel | smelt_ItemType | smelt_ItemValue",
               {step, step, step, step, step, step, step, "0 | 2 | 3 | 700", step, step, step});
    tables.put("character_book", "iteminfo_id | min_grade | max_grade | openTime",
               {"100 | 0 | 10 | -1", "130 | 0 | 10 | -1", "140 | 0 | 10 | 2099-01-01"});
    tables.put("char_title",
               "index | type | characterInfo[0].itemInfoID | characterInfo[0].grade | characterInfo[0].level",
               {"1 | 7 | 100 | 4 | 2", "2 | 7 | 130 | 9 | 1", "3 | 8 | 140 | 0 | 1"});
  }
};
