#include "rules/pet_rules.h"

#include <gmock/gmock.h>

#include "data/tables/test_tables.h"

namespace {

using namespace ExtensionDefine;

struct PetRules : TablesTest {
  USER_PET_INFO pet;

  PetRules() {
    tables.put("Pet", "id | eatCnt | toyCnt | defaultStamina", {"5 | 3 | 2 | 100"});
    tables.put("Pet_Level_Info", "dispositionType | level | limitExp",
               {"1 | 1 | 10", "1 | 2 | 30", "2 | 9 | 5"});
    tables.put("Pet_Heart_Reward", "petID | missionID | heartExp | effect | specialReward",
               {"5 | 1 | 0 | 11 | 0", "5 | 2 | 100 | 22 | 2", "5 | 3 | 300 | 33 | 0"});
    pet.seq = 1;
    pet.id = 5;
    pet.dispositionID = 1;
    pet.level = 2;
    pet.health = 20;
  }
};

TEST_F(PetRules, ALevelNeedsWhatThePetsDispositionSays) {
  EXPECT_EQ(NextLevelToExp(pet), 30);
  EXPECT_EQ(LevelToExp(pet, -5), 0);
}

TEST_F(PetRules, AHeartPaysStepByStepAndThenThePetMayEnterTheLobby) {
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
}

TEST_F(PetRules, AMealIsForAHungryPetAndAToyForAHeartThatCanGrow) {
  constexpr const char* noPet = "there is no pet";
  EXPECT_TRUE(IsFoodLock(USER_PET_INFO())) << noPet;
  EXPECT_FALSE(IsToyLock(USER_PET_INFO())) << noPet;
  EXPECT_EQ(MaxStamina(pet), 120);
  EXPECT_FALSE(IsFoodLock(pet));
  pet.eatCnt = 3;
  EXPECT_TRUE(IsFoodLock(pet));
  DailyReset(pet);
  EXPECT_FALSE(IsFoodLock(pet)) << "it may eat so often a day";
  pet.stamina = 120;
  EXPECT_TRUE(IsFoodLock(pet));
  pet.heartExp = 150;
  EXPECT_FALSE(IsToyLock(pet));
  pet.heartExp = 300;
  EXPECT_TRUE(IsToyLock(pet));
}

}  // namespace
