/*
 * Checks when a mastery's ability counts, which of its values is taken, and how the bonuses are
 * rounded.
 */
#include "rules/mastery_rules.h"

#include <gmock/gmock.h>

#include "data/tables/test_tables.h"

namespace {

using namespace ExtensionDefine;
using EquippedMastery = TablesTest;

TEST_F(EquippedMastery, GivesTheBonusOfAFullBoardOnly) {
  // The types differ so that one ability row gives two answers: mastery 7 takes the `activeRate`
  // of 60, mastery 8 the `abilityValue1` of 5.
  tables.put("Mastery_Items", "_masteryType | _masteryId | _openDate",
             {"2 | 7 | 2024-01-01", "0 | 8 | 2024-01-01"});
  tables.put("Mastery_Ability_Info", "id | abilityValue1 | activeRate", {"40 | 5 | 60"});
  USER_MASTERY_INFO mastery;
  EXPECT_FALSE(ToMasteryEquipInfo(mastery));
  mastery.slot.fill(11);
  mastery.missionValue = 3;
  mastery.id = 7;
  mastery._abilityId = 40;
  // One node short of a full board the ability has no value yet, which shows as -1.
  mastery.rewardValue = USER_MASTERY_INFO::nodeCount - 1;
  EXPECT_EQ(ToMasteryEquipInfo(mastery)->masteryAbilityValue, -1);
  mastery.rewardValue = USER_MASTERY_INFO::nodeCount;
  EXPECT_EQ(ToMasteryEquipInfo(mastery)->masteryAbilityValue, 60);
  mastery.id = 8;
  const auto equipped = ToMasteryEquipInfo(mastery);
  EXPECT_EQ(equipped->masteryAbilityValue, 5);
  EXPECT_EQ(equipped->increaseInfo.masteryActiveRate, 2);
  EXPECT_EQ(GetCharacterAbility({.increaseInfo = {250, 3}}), 5);
  // The mission's 3 percent must not rescue a negative board rate.
  EXPECT_EQ(GetCharacterAbility({.increaseInfo = {-1, 3}}), 0);
}

}  // namespace
