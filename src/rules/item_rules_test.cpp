// What the rules say about single records.
#include <gmock/gmock.h>

#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/tables/test_tables.h"
#include "rules/dice_rules.h"
#include "rules/duelist_rules.h"
#include "rules/item_locks.h"
#include "rules/mastery_rules.h"
#include "rules/pet_rules.h"
#include "rules/stamp_rules.h"

namespace {

using namespace ExtensionDefine;
using testing::ElementsAre;

using DiceRules = TablesTest;
using PetRules = TablesTest;
using MasteryRules = TablesTest;
using DuelistRules = TablesTest;
using StampRules = TablesTest;

TEST_F(DiceRules, Sockets) {
  tables.put("Item_Dice", "itemInfoID | openDate | holeCount", {"1 | 2024-01-01 | 3", "2 | 2024-01-01 | 2"});
  struct Case {
    int32_t dice;
    std::array<int64_t, 3> holes;
    int32_t open, filled, locked;
    DICE_HOLE::Type next;
  };
  for (const Case& one : {Case{1, {0, 7, -1}, 2, 1, 1, DICE_HOLE::HOLE_3},
                          {2, {0, 7, -1}, 2, 1, 0, DICE_HOLE::HOLE_NA},
                          {2, {-1, -1, 5}, 0, 0, 2, DICE_HOLE::HOLE_1},
                          {9, {0, 7, -1}, 0, 0, 0, DICE_HOLE::HOLE_NA}}) {
    USER_ITEM_DICE dice;
    dice.iteminfo_dice_ID = one.dice;
    dice.hole = one.holes;
    const ITEM_DICE* info = store._itemDiceMap.find(one.dice);
    EXPECT_THAT((std::array{GetHoleCount(dice), GetEquippedHoleCount(dice), GetLockHoleCount(dice)}),
                ElementsAre(one.open, one.filled, one.locked));
    EXPECT_EQ(GetLockDiceHole(dice, info != nullptr ? *info : ITEM_DICE()), one.next);
    EXPECT_TRUE(HaveWorkmanship(dice));
    EXPECT_FALSE(IsWorkmanshipByDiceHole(dice, DICE_HOLE::MAX_COUNT));
  }
  EXPECT_FALSE(HaveWorkmanship({}));
}

TEST_F(PetRules, LevelsHeartStepsAndCare) {
  tables.put("Pet", "id | eatCnt | toyCnt | defaultStamina", {"5 | 3 | 2 | 100"});
  tables.put("Pet_Level_Info", "dispositionType | level | limitExp",
             {"1 | 1 | 10", "1 | 2 | 30", "2 | 9 | 5"});
  tables.put("Pet_Heart_Reward", "petID | missionID | heartExp | effect | specialReward",
             {"5 | 1 | 0 | 11 | 0", "5 | 2 | 100 | 22 | 2", "5 | 3 | 300 | 33 | 0"});
  USER_PET_INFO pet;
  EXPECT_TRUE(IsFoodLock(pet));
  EXPECT_FALSE(IsToyLock(pet));
  pet.seq = 1, pet.id = 5, pet.dispositionID = 1, pet.level = 2, pet.health = 20;
  EXPECT_EQ(NextLevelToExp(pet), 30);
  EXPECT_EQ(LevelToExp(pet, -5), 0);

  pet.heartExp = 150;
  EXPECT_EQ(HeartExpToStep(pet), 2);
  EXPECT_EQ(GetNextHeartRewardStep(pet), 1);
  pet.heartReward[0] = 1;
  EXPECT_TRUE(IsHeartReward(pet));
  EXPECT_TRUE(IsHeartReward(pet, 2));
  EXPECT_FALSE(IsHeartReward(pet, 3));
  EXPECT_FALSE(IsEnableLobbyPet(pet));
  pet.heartReward[1] = 2;
  EXPECT_FALSE(IsHeartReward(pet));
  EXPECT_TRUE(IsEnableLobbyPet(pet));
  EXPECT_EQ(AdditionalRewardAbilityValue(pet), 22);

  EXPECT_EQ(MaxStamina(pet), 120);
  EXPECT_FALSE(IsFoodLock(pet));
  pet.eatCnt = 3;
  EXPECT_TRUE(IsFoodLock(pet));
  DailyReset(pet);
  pet.stamina = 120;
  EXPECT_TRUE(IsFoodLock(pet));
  EXPECT_FALSE(IsToyLock(pet));
  pet.heartExp = 300;
  EXPECT_TRUE(IsToyLock(pet));
}

TEST_F(MasteryRules, EquippedMastery) {
  tables.put("Mastery_Items", "_masteryType | _masteryId | _openDate",
             {"2 | 7 | 2024-01-01", "0 | 8 | 2024-01-01"});
  tables.put("Mastery_Ability_Info", "id | abilityValue1 | activeRate", {"40 | 5 | 60"});
  USER_MASTERY_INFO mastery;
  EXPECT_FALSE(ToMasteryEquipInfo(mastery));
  mastery.slot.fill(11);
  mastery.missionValue = 3;
  mastery.id = 7;
  EXPECT_EQ(ToMasteryEquipInfo(mastery)->masteryAbilityValue, -1);
  mastery.rewardValue = USER_MASTERY_INFO::nodeCount;
  mastery._abilityId = 40;
  EXPECT_EQ(ToMasteryEquipInfo(mastery)->masteryAbilityValue, 60);
  mastery.id = 8;
  const auto equipped = ToMasteryEquipInfo(mastery);
  EXPECT_EQ(equipped->masteryAbilityValue, 5);
  EXPECT_EQ(equipped->increaseInfo.masteryActiveRate, 2);
  EXPECT_EQ(GetCharacterAbility({.increaseInfo = {250, 3}}), 5);
  EXPECT_EQ(GetCharacterAbility({.increaseInfo = {-1, 3}}), 0);
}

TEST_F(DuelistRules, LevelsAndRewards) {
  tables.put("duelist_id_match", "shopID | eDuelistPassID", {"0 | 0", "1 | 1", "2 | 2"});
  tables.put("duelist_info", "eDuelistPassID | userStampType | buyPointValue", {"2 | 11 | 9", "2 | 0 | 50"});
  tables.put("duelist_reward", "group | userStampType | level | levelPoint",
             {"7 | 11 | 10 | 5", "7 | 0 | 10 | 900", "7 | 0 | 11 | 1000", "8 | 0 | 11 | 5"});
  USER_DUELIST_INFO user{.id = 2, .level = 10, .point = 970, .groupID = 7};
  user.rewardLevelFree = 10, user.rewardLevelSpecial = 7, user.rewardLevelPrimium = 3;
  EXPECT_EQ(GetCanReceiveRewardCount(user), 10);
  EXPECT_TRUE(IsComplete(user, EDuelistPassID::Free, 10));
  EXPECT_TRUE(CanReceive(user, EDuelistPassID::Premium, 10));
  EXPECT_FALSE(CanReceive(user, EDuelistPassID::Premium, 11));
  EXPECT_EQ(GetLevelUpPrice(user), 1500);
  EXPECT_FLOAT_EQ(GetPointValue01(user), 0.97f);
  user.level = 11;
  EXPECT_TRUE(IsMaxLevel(user));
  EXPECT_EQ(GetLevelUpPrice(user), -1);
  EXPECT_TRUE(CanShow(user, now()));
  EXPECT_FALSE(CanShow(user, now() - 1));
  user.id = 99;
  EXPECT_EQ(GetCurrentDuelistPassID(user), EDuelistPassID::Max);

  DUELIST_GUIDE_MISSION_INFO guide;
  guide.missionId = 5, guide.missionType = 12, guide.arg1 = 1ll << 33, guide.arg2 = 3;
  const MissionInfo mission = ToMissionInfo(guide);
  EXPECT_EQ(mission.complete.sValue, "8589934592");
  EXPECT_EQ(mission.completeExt, 3);
  EXPECT_EQ(GetCanReceiveRewardCount(user), 0);
}

TEST_F(StampRules, WhatCanBeTakenNow) {
  TimeManager::SetUTCStandard(1709208000);  // 2024-02-29
  const int64_t now = ::now();
  EXPECT_TRUE(CanReceive(USER_WEEK_STAMP_INFO{.stampCount = 6, .stampTime = now - 1}));
  EXPECT_FALSE(CanReceive(USER_WEEK_STAMP_INFO{.stampCount = 7, .stampTime = now - 1}));
  EXPECT_FALSE(CanReceive(USER_WEEK_STAMP_INFO{.stampCount = 6, .stampTime = now}));

  tables.put("attend_bonus_normal", "id | startTime | countDay",
             {"1 | 2024-01-01 | 1", "2 | 2024-02-01 | 10", "3 | 2024-02-01 | 20", "4 | 2024-03-01 | 1"});
  USER_MONTH_STAMP_ATTEND_BONUS month{.type = Define::USER_STAMP_TYPE::NEWBIE_3WEEK, .accumulateDay = 10};
  EXPECT_TRUE(CanReceive(month));
  month.rewardID = 2;
  EXPECT_FALSE(CanReceive(month));
  month.accumulateDay = 20;
  EXPECT_TRUE(CanReceive(month));
  month.type = 5;
  EXPECT_FALSE(CanReceive(month));
}

TEST(ItemLocks, HeldByTournamentsAndRaids) {
  GameGlobal::DoReset();
  USER_ITEM_SKILL card;
  card.seq = 77;
  global()._teamTagEquipInfo.emplace().skillcardSeq[2] = 77;
  global()._teamTagUserInfo._applyed = true;
  bool presetsLocked = true;
  global().IsPresetLockTime = [&] { return presetsLocked; };
  EXPECT_FALSE(IsBanLock(card)) << "without a tournament";
  global().TournamentItemBanLock = [](TournamentItem::EItem kind, int64_t seq) {
    return kind == TournamentItem::Dice && seq < 2;
  };
  EXPECT_TRUE(IsBanLock(card));
  global()._teamTagUserInfo._applyed = false;
  EXPECT_FALSE(IsBanLock(card)) << "who only watches has no preset";
  USER_ITEM_DICE dice;
  EXPECT_FALSE(IsBanLock(dice));
  dice.seq = 1;
  EXPECT_TRUE(IsBanLock(dice));

  global().UserGuildRaidEquipInfo.resize(2);
  global().UserGuildRaidEquipInfo[1].skillcardSeq[2] = 77;
  EXPECT_TRUE(IsRaidBan(card));
  EXPECT_FALSE(IsRaidBan(TournamentItem::TeamCharacter, 77));
  GameGlobal::DoReset();
}

}  // namespace
