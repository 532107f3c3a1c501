#include "collection/characters/character_rules.h"

#include <gmock/gmock.h>

#include "app/account_setting_keys.h"
#include "app/game_global.h"
#include "collection/characters/title_book.h"
#include "core/saved.h"
#include "core/time_manager.h"
#include "data/records/rows_mall.h"
#include "data/tables/test_tables.h"
#include "items/owned/character_titles.h"

namespace {

using testing::ElementsAre;

// Two levels: the second at 100. A feed of level 1 is worth 25, and costs 2 for each of them.
struct CharacterRules : TablesTest {
  CharacterRules() {
    TimeManager::SetUTCStandard(TimeManager::ToUTCTime("2026-06-01"));
    tables.put("Item_Character", "itemInfoID | max_enchant | levelIndex | random_smelt_prob_id",
               {"100 | 10 | 1 | 5", "130 | 10 | 1 | 5", "140 | 10 | 1 | 5"});
    std::string columns, first, second;
    for (int grade = 0; grade < 11; ++grade) {
      const std::string bar = grade > 0 ? " | " : "", name = "levelInfo[" + std::to_string(grade) + "].";
      columns += bar + name + "exp | " + name + "enchantexp", first += bar + "0 | 25",
          second += bar + "100 | 50";
    }
    tables.put("Char_Level_Info_1", columns, {first, second});
    const char* step = "1 | 2 | 3 | 500";
    tables.put("Character_EnchantInfo", "active | limitLevel | smelt_ItemType | smelt_ItemValue",
               {step, step, step, step, step, step, step, "0 | 2 | 3 | 700", step, step, step});
    tables.put("CharacterData", "enchant_pricevalue | enchantRate[2].value", {"2 | 200"});
    tables.put("character_book", "iteminfo_id | min_grade | max_grade | openTime",
               {"100 | 0 | 10 | -1", "130 | 0 | 10 | -1", "140 | 0 | 10 | 2099-01-01"});
    tables.put("char_title",
               "index | type | characterInfo[0].itemInfoID | characterInfo[0].grade | characterInfo[0].level",
               {"1 | 7 | 100 | 4 | 2", "2 | 7 | 130 | 9 | 1", "3 | 8 | 140 | 0 | 1"});
  }
};

TEST_F(CharacterRules, LowFeedsCountLessAndTheLastOneMayOverflow) {
  tables.put("Char_Exp_Limit", "charGrade | materialGrade | expRate", {"4 | 0 | 50"});
  VIP_INFO vip;
  vip.discountEnchant_character = 10;
  global().curUserVipInfo = &vip;
  const auto target = characters::sample(100, 4);
  characters::Feeding feeding(*target, {characters::sample(100, 0), characters::sample(100, 1)});
  EXPECT_EQ(feeding.expSum(), 12 + 25);
  EXPECT_EQ(feeding.charged(), 90);
  EXPECT_EQ(std::pair(feeding.level(), feeding.bestLevel()), std::pair(1, 2));
  feeding.add(*characters::sample(100, 1, 2));
  EXPECT_FALSE(feeding.isFull());
  feeding.add(*characters::sample(100, 1));
  EXPECT_TRUE(feeding.isFull());
  global().curUserVipInfo = nullptr;
}

TEST_F(CharacterRules, WhatEvolvingByChanceOffers) {
  tables.put("max_char_random_smelt", "maxGrade | randomSmeltprob | smeltItemType | smeltItemValue",
             {"10 | 6 | 1 | 40"});
  tables.put("char_random_smelt_event",
             "startTime | endTime | characterID | grade | resultMinGrade | resultMaxGrade",
             {"2026-01-01 | 2027-01-01 | 100 | 1 | 3 | 3", "2026-01-01 | 2027-01-01 | 100 | 2 | 3 | 5"});
  for (const auto& [grade, isPossible, resultGrade, price, probId] : {std::tuple{0, true, 1, 500, 5},
                                                                      {1, true, 3, 500, 0},
                                                                      {2, true, -2, 500, 0},
                                                                      {8, false, 8, 700, 5},
                                                                      {10, true, 10, 40, 6}}) {
    const characters::RandomEvolve offer(*characters::sample(100, grade, 2));
    EXPECT_EQ(std::tuple(offer.isPossible, offer.resultGrade, offer.price, offer.probId),
              std::tuple(isPossible, resultGrade, price, probId))
        << "grade " << grade;
  }
}

TEST_F(CharacterRules, AMaterialIsNeitherTheTargetNorEquippedNorLocked) {
  for (const int64_t seq : {1, 2, 3})
    inventory().AddCharacter({.seq = seq, .iteminfo_char_ID = 100, .locked = seq == 3}, false);
  global().EquipInfo.character.seq = 2;
  const Character& target = *inventory().GetCharacter(1, true);
  EXPECT_FALSE(characters::evolveMaterial(target, 100));
  inventory().AddCharacter({.seq = 4, .iteminfo_char_ID = 100}, false);
  EXPECT_EQ(characters::evolveMaterial(target, 100)->seq(), 4);
}

TEST_F(CharacterRules, EveryTryMakesThePlusAbilityLikelier) {
  tables.put("char_trsd_ability", "id | abilityId", {"1 | 1", "2 | 3"});
  const auto chances = characters::abilityChances(std::array{9, 1, 2, 3, 4}, 9, 10);
  ASSERT_EQ(chances.size(), 5u);
  EXPECT_DOUBLE_EQ(chances[1].chance, 50. / 170);
  EXPECT_TRUE(chances.back().isCurrent && chances.back().id == 9);
}

TEST_F(CharacterRules, WhoEarnsATitle) {
  for (const auto& [id, grade, exp, earned] : {std::tuple<int, int, int, std::set<int32_t>>{100, 5, 0, {1}},
                                               {100, 4, 99, {}},
                                               {100, 4, 100, {1}},
                                               {130, 0, 0, {1}},
                                               {130, 9, 0, {1, 2}},
                                               {140, 5, 0, {}}}) {
    inventory().AddCharacter({.seq = 1, .iteminfo_char_ID = id, .grade = grade, .exp = exp}, false);
    titles::RefreshCharacterTitle();
    EXPECT_EQ(inventory()._hsCharacterTitle, earned) << id << " of grade " << grade;
    inventory().RemoveCharacter(1);
  }
}

TEST_F(CharacterRules, AFamilyStandsAtTheWornTitleAndOneOfAClosedBookIsLeftOut) {
  inventory().AddTitle({.seq = 1, .titleID = 2});
  titles::RefreshCharacterTitle();
  ASSERT_EQ(titleFamilies().size(), 1u);
  EXPECT_EQ(titleFamilies()[0]->current().index, 2);
  global().EquipInfo.titleID = 1;
  EXPECT_EQ(titleFamilies()[0]->current().index, 1);
}

TEST_F(CharacterRules, ABrokenListOfNewTitlesIsEmptied) {
  const Saved<std::string> stored{StoredSettingKeys::NEW_CHARACTER_TITLE_LIST()};
  stored.set(",3,x,9");
  EXPECT_THAT(titles::GetNewCharacterTitleList(), ElementsAre(3));
  EXPECT_EQ(stored.get(), "");
}

}  // namespace
