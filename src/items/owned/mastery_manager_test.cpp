/*
 * Follows the bonus of one dice item while its board goes from not held, through a running buff,
 * to an ended one with an ability.
 */
#include "items/owned/mastery_manager.h"

#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/tables/test_tables.h"

namespace {

using TYPE = Define::MASTERY_TYPE;
using MasteryManagerTest = TablesTest;

TEST_F(MasteryManagerTest, TheBonusOfAnItemFollowsItsBoard) {
  tables.put("Mastery_Items", "_masteryType | _masteryId | _itemType | _openDate", {"3 | 8 | 4 | -1"});
  tables.put("Mastery_Ability_Info", "id | abilityValue1", {"3001 | 7"});
  const auto bonus = [] { return masteries().GetUserMasteryEquipInfo(TYPE::DICE, 4).value(); };
  EXPECT_FALSE(masteries().GetUserMasteryEquipInfo(TYPE::GOODS, 4));
  EXPECT_EQ(bonus().increaseInfo.TotalValue(), 0);

  const int64_t now = ::now();
  // No row has the id 9, so this record is dropped.
  masteries().AddOrUpdate({.id = 9, .slot = {100}});
  EXPECT_EQ(masteries().GetMastery(9).id, 0);
  // The rate is 1000 + 250 = 1250, because the slot of -5 adds nothing.
  masteries().AddOrUpdate({.id = 8, .missionValue = 3, .limitTime = now + 60, .slot = {1000, -5, 250}});
  EXPECT_EQ(bonus().increaseInfo.masteryActiveRate, 1250);
  EXPECT_EQ(bonus().increaseInfo.masteryBuffActiveRate, 3);
  EXPECT_EQ(bonus().masteryAbilityValue, -1);

  // This replaces the whole record: the buff ends at limitTime itself, and ability 3001 supplies
  // the 7.
  masteries().AddOrUpdate(
      {.id = 8, .missionValue = 3, .limitTime = now, .rewardValue = 25, ._abilityId = 3001});
  EXPECT_EQ(bonus().increaseInfo.masteryBuffActiveRate, 0);
  EXPECT_EQ(bonus().masteryAbilityValue, 7);
}

}  // namespace
