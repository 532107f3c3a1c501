#include "items/owned/character.h"

#include "app/game_global.h"
#include "data/records/define.h"
#include "items/owned/book_rules.h"
#include "items/owned/inventory.h"
#include "items/owned/test_owned.h"
#include "testing/log_watch.h"

namespace {

using enum Define::ITEM_TYPE::Type;

struct OwnedCharacter : OwnedTest {
  OwnedCharacter() {
    tables.put(
        "Item_Character",
        "itemInfoID | levelIndex | max_enchant | smelt_flag | random_smelt_prob_id | backwardID",
        {"1 | 1 | 2 | 1 | 0 | 0", "2 | 1 | 2 | 0 | 1 | 1", "3 | 1 | 2 | 1 | 1 | 2", "4 | 1 | 2 | 0 | 0 | 0"});
    tables.put("Character_EnchantInfo", "active | limitLevel | smelt_ItemType",
               {"1 | 3 | 3", "1 | 4 | 0", "0 | 4 | 3"});
    tables.put(
        "Char_Level_Info_1",
        "levelInfo[0].exp | levelInfo[1].exp | levelInfo[0].sell_ItemType | levelInfo[0].sell_ItemValue",
        {"0 | 0 | 3 | 10", "100 | 200 | 3 | 20", "300 | 600 | 3 | 30", "600 | 1200 | 3 | 40"});
  }
  static std::shared_ptr<Character> character(int32_t id, int32_t grade, int64_t exp) {
    return Character::Create({.seq = 1, .iteminfo_char_ID = id, .grade = grade, .exp = exp});
  }
};

TEST_F(OwnedCharacter, ItsLevelStartsAtAThresholdAndStopsAtItsGradesLast) {
  for (const auto [grade, exp, level] :
       {std::array{0, 0, 1}, {0, 99, 1}, {0, 100, 2}, {0, 600, 3}, {1, 199, 1}, {1, 1200, 4}, {-1, 50, 0}})
    EXPECT_EQ(Character::ExpToLevel(1, grade, exp), level) << grade << ' ' << exp;
  EXPECT_EQ(Character::LevelToExpMin(1, 0, 0), 0);
  EXPECT_EQ(Character::LevelToExpMin(1, 0, 9), 300);
  EXPECT_EQ(Character::LevelToExpMax(1, 0, 2), 299);
  EXPECT_EQ(Character::LevelToExpMax(1, 0, 3), 300);
  EXPECT_EQ(Character::MaxGrade(), 2);

  expectError("character level is 0");
  expectError("CHARACTER_LEVEL get failed");
  EXPECT_EQ(character(1, 99, 0)->_sellPrice(), 0) << "a grade that no table has";
}

TEST_F(OwnedCharacter, GrowingRaisesItsPriceAndDropsItsNewMark) {
  inventory().AddCharacter({.seq = 5, .iteminfo_char_ID = 1}, true);
  inventory().UpdateUserItemCharacter({.seq = 5, .iteminfo_char_ID = 1, .exp = 300});
  const auto grown = inventory().GetCharacter(1, 0, 3);
  ASSERT_TRUE(grown);
  EXPECT_FALSE(grown->isNew);
  EXPECT_EQ(grown->_sellType(), ITEM_TYPE_GOLD);
  EXPECT_EQ(grown->_sellPrice(), 30);
}

TEST_F(OwnedCharacter, AnEventAndATitleAddToItsAbilities) {
  tables.put("character_1_Stats", "abilityType | abilityMaxValue[0]", {"7 | 100"});
  tables.put("EventBuff_Character", "id | grade | start_time | end_time | stat_value",
             {"1 | 0 | 2020-01-01 | 2099-01-01 | 10"});
  tables.put("char_title",
             "index | titleAbilityInfo[0].abilityType | titleAbilityInfo[0].abilityValue | "
             "titleAbilityInfo[2].abilityType | titleAbilityInfo[2].abilityValue",
             {"1 | 9999 | 5 | 7 | 9"});
  global().ownRecords().EquipInfo.titleID = 1;
  EXPECT_EQ(Character::GetAbility(2, 1, 0, 300, true), 110);
  EXPECT_EQ(character(1, 0, 300)->GetAbility(2), 115) << "by index the title's first entry";
  EXPECT_EQ(Character::GetAbilityByType(7, 1, 0, 300), 119) << "by type its last";
  EXPECT_EQ(Character::GetAbilityByType(3, 1, 0, 300), 4) << "one that it lacks gets nothing of the event";
}

TEST_F(OwnedCharacter, ShowsSevenStatsAtMostAndNoneThatIsEmpty) {
  tables.put("character_1_Stats", "abilityType | abilityMaxValue[0]",
             {"144 | 50", "1 | 0", "2 | 9", "3 | 9", "4 | 9", "5 | 9", "6 | 9", "7 | 9", "38 | 9", "39 | 9"});
  Character::StatRows rows;
  ASSERT_TRUE(Character::GetStatInfo(1, 0, 1, rows));
  ASSERT_EQ(rows.size(), 7u);
  EXPECT_EQ(std::pair(rows.front()->abilityType, rows.back()->abilityType), std::pair(2, 38));
}

TEST_F(OwnedCharacter, WhatItCanEvolveInto) {
  using State = SmeltState;
  tables.put("max_char_random_smelt", "maxGrade | plusFlag | smeltItemType", {"2 | 0 | 3"});
  for (const auto& [id, grade, exp, state] : {std::tuple{1, 0, 299, State::levelUpFirst},
                                              {1, 0, 300, State::fixed},
                                              {2, 0, 300, State::random},
                                              {3, 0, 300, State::either},
                                              {4, 0, 300, State::none},
                                              {3, 1, 1200, State::none},
                                              {4, 2, 0, State::random}})
    EXPECT_EQ(util::GetSmeltState(*character(id, grade, exp)), state) << id << ' ' << grade << ' ' << exp;
  const auto locked = character(1, 0, 300);
  locked->setLock(true);
  EXPECT_EQ(util::GetSmeltState(*locked), State::none);
  EXPECT_EQ(util::GetCharacterGroup(3), 1);
}

}  // namespace
