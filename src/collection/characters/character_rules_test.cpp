/*
 * Checks the sums of feeding, the offers of evolving by chance, the choice of a material and the
 * odds of abilities. Each test puts the rows it is about into the tables that the fixture
 * provides, and compares with numbers worked out by hand.
 */
#include "collection/characters/character_rules.h"

#include "app/game_global.h"
#include "data/records/rows_mall.h"
#include "items/owned/test_titles.h"

namespace {

// A feed of level 1 is worth 25, and costs 2 for each of them.
struct CharacterRules : TitlesTest {
  CharacterRules() { tables.put("CharacterData", "enchant_pricevalue | enchantRate[2].value", {"2 | 200"}); }
};

TEST_F(CharacterRules, LowFeedsCountLessAndTheLastOneMayOverflow) {
  tables.put("Char_Exp_Limit", "charGrade | materialGrade | expRate", {"4 | 0 | 48"});
  VIP_INFO vip;
  vip.discountEnchant_character = 10;
  global().ownRecords().curUserVipInfo = &vip;
  const auto target = characters::sample(100, 4);
  characters::Feeding feeding(*target, {characters::sample(100, 0), characters::sample(100, 1)});
  // The feed of grade 0 falls under the limit and counts 25 * 48 / 100 = 12; the one of grade 1
  // counts its full 25.
  EXPECT_EQ(feeding.expSum(), 12 + 25);
  // Both feeds cost 25 * 2 = 50, whatever exp they give, and 10 percent off 100 leaves 90.
  EXPECT_EQ(feeding.charged(), 90);
  // The plain 37 exp stays at level 1; the excellent result brings 37 + 74 = 111 and reaches level
  // 2.
  EXPECT_EQ(std::pair(feeding.level(), feeding.bestLevel()), std::pair(1, 2));
  feeding.add(*characters::sample(100, 1, 2));
  EXPECT_FALSE(feeding.isFull());
  feeding.add(*characters::sample(100, 1));
  EXPECT_TRUE(feeding.isFull());
  // The VIP record is a local variable, so the global pointer must be cleared before it goes out
  // of scope.
  global().ownRecords().curUserVipInfo = nullptr;
}

TEST_F(CharacterRules, WhatEvolvingByChanceOffers) {
  tables.put("max_char_random_smelt", "maxGrade | randomSmeltprob | smeltItemType | smeltItemValue",
             {"10 | 6 | 1 | 40"});
  tables.put("char_random_smelt_event",
             "startTime | endTime | characterID | grade | resultMinGrade | resultMaxGrade",
             {"2026-01-01 | 2027-01-01 | 100 | 1 | 3 | 3", "2026-01-01 | 2027-01-01 | 100 | 2 | 3 | 5"});
  // Grade 0 has no event and rises by one. Grades 1 and 2 meet the events, one with a sure result
  // and one without. Grade 8 keeps its grade at a price of its own, and grade 10 takes the
  // redraw's terms, which needs a fully grown sample, hence level 2.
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
  global().ownRecords().EquipInfo.character.seq = 2;
  const Character& target = *inventory().GetCharacter(1, true);
  // Seq 1 is the target, 2 is equipped and 3 is locked, so nothing is left.
  EXPECT_FALSE(characters::evolveMaterial(target, 100));
  inventory().AddCharacter({.seq = 4, .iteminfo_char_ID = 100}, false);
  EXPECT_EQ(characters::evolveMaterial(target, 100)->seq(), 4);
  inventory().GetCharacter(4, true)->userItemCharacter.transcendId = 7;
  inventory().AddCharacter({.seq = 5, .iteminfo_char_ID = 100, .grade = 3}, false);
  inventory().AddCharacter({.seq = 6, .iteminfo_char_ID = 100, .grade = 2, .exp = 10}, false);
  // Seq 4 is now transcended and so comes after the untouched copies; of those, grade 2 beats
  // grade 3 despite its exp.
  EXPECT_EQ(characters::evolveMaterial(target, 100)->seq(), 6) << "the least developed copy";
}

TEST_F(CharacterRules, EveryTryMakesThePlusAbilityLikelier) {
  tables.put("char_trsd_ability", "id | abilityId", {"1 | 1", "2 | 3"});
  const auto after = [](int32_t tries) {
    return characters::abilityChances(std::array{9, 1, 2, 3, 4}, 9, tries);
  };
  const auto chances = after(10);
  ASSERT_EQ(chances.size(), 5u);
  // The current 9 is left out, so index 1 is id 2, the plus ability: 40 + 10 against a total of 50
  // + 3 * 40. Ids 3 and 4 have no row and weigh the usual 40.
  EXPECT_DOUBLE_EQ(chances[1].chance, 50. / 170);
  EXPECT_LT(after(9)[1].chance, chances[1].chance);
  EXPECT_TRUE(chances.back().isCurrent && chances.back().id == 9);
}

}  // namespace
