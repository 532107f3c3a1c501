#include "pets/shared/pet_manager.h"

#include "data/records/define.h"
#include "data/records/rows_pet.h"
#include "testing/playing.h"

namespace {

constexpr int32_t hedgehog = 1, puppy = 3;
using PetManagers = Playing;

USER_PET_INFO record(int64_t seq, int32_t id, int32_t level) {
  USER_PET_INFO pet;
  pet.seq = seq;
  pet.id = id;
  pet.level = level;
  pet.state = Define::PET_STATE::Pet;
  return pet;
}

TEST_F(PetManagers, ARecordIsUpdatedWhereItStands) {
  PetManager house;
  house.AddOrUpdate(record(1, hedgehog, 5));
  const USER_PET_INFO& held = house.GetPet(1);
  house.AddOrUpdate(record(1, hedgehog, 6));
  EXPECT_EQ(held.level, 6);
}

TEST_F(PetManagers, TheBestPetIsTheDefaultOne) {
  PetManager house;
  house.AddOrUpdate(record(1, hedgehog, 6));
  house.AddOrUpdate(record(2, puppy, 6));
  EXPECT_EQ(house.GetDefaultPet()->seq, 2) << "among equals the higher kind";
  USER_PET_INFO egg = record(4, 1, 7);
  egg.state = Define::PET_STATE::Egg;
  house.AddOrUpdate(egg);
  EXPECT_EQ(house.GetDefaultPet()->seq, 2) << "no egg while there is a pet";
  house.RemovePet(4);
  house.AddOrUpdate(record(3, 999, 9));
  EXPECT_EQ(house.AllPetCount(), 2) << "no table knows the third";
  EXPECT_EQ(house.GetPet(3).seq, 0);
  house.AddOrUpdate(record(1, hedgehog, 7));
  EXPECT_EQ(house.GetDefaultPet()->seq, 1) << "the level comes before the kind";
}

TEST_F(PetManagers, TheClockDecidesWhatIsReady) {
  const int64_t now = servers().clock.now();
  PetManager house;
  USER_PET_INFO egg = record(1, 1, 0), pupil = record(2, puppy, 1);
  egg.state = Define::PET_STATE::Egg;
  egg.lifeTime = now + 5;
  pupil.skillEducationTime = pupil.resetTime = now + 9;
  pupil.eatCnt = 3;
  house.AddOrUpdate(egg);
  house.AddOrUpdate(pupil);
  EXPECT_EQ(std::pair(house.PetCount(), house.AllPetCount()), std::pair(1, 2));
  EXPECT_FALSE(house.IsNew());
  pass(5);
  EXPECT_TRUE(house.IsHatchingCompleted(1));
  EXPECT_FALSE(house.IsTrainingCompleted() || house.beginDay(2));
  pass(4);
  EXPECT_TRUE(house.IsNew(2));
  EXPECT_TRUE(house.beginDay(2));
  EXPECT_EQ(house.GetPet(2).eatCnt, 0);
}

TEST_F(PetManagers, ASkillThatIsKnownOverlaps) {
  USER_PET_INFO pet = record(1, hedgehog, 2);
  pet.baseAbility = 6;
  pet.extendAbility[2] = 5;
  const auto overlaps = [&](int32_t base, int32_t extend) {
    PET_ITEM_DATA book;
    book.baseAbilityType = base;
    book.extendAbilityType = extend;
    return pets().IsAbilityOverlap(pet, &book);
  };
  EXPECT_TRUE(overlaps(6, 0));
  EXPECT_TRUE(overlaps(-1, 5));
  EXPECT_FALSE(overlaps(-1, 2));
  EXPECT_FALSE(pets().IsAbilityOverlap(pet, nullptr));
}

}  // namespace
