#include "net/messages/pets.h"

#include "data/records/define.h"
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "net/messages/mail.h"
#include "pets/shared/pet_manager.h"
#include "pets/shared/pet_requests.h"
#include "pets/shared/use_limit.h"
#include "rules/pet_rules.h"
#include "servers/pets.h"
#include "servers/trade.h"
#include "testing/playing.h"
#include "ui/ui_events.h"

namespace {

using ITEM = Define::ITEM_TYPE;
using CODE = PACKET_ERROR_CODE;
constexpr int32_t hedgehog = 1, puppy = 3;

struct OwnPets : Playing {
  const USER_PET_INFO& mine(int32_t kind) {
    for (const USER_PET_INFO& pet : pets().AllPet())
      if (pet.id == kind && pet.state == Define::PET_STATE::Pet) return pets().GetPet(pet.seq);
    return pets().GetPet(0);
  }
  int64_t item(int32_t type, int32_t id) { return inventory().GetOtherItem(type, id)->seq; }
  void awaitAnswer(const net::Sent& sent) {
    waitUntil([&] { return !sent || sent.state()->stage >= net::Sent::Stage::released; });
  }
};

USER_PET_INFO record(int64_t seq, int32_t id, int32_t level) {
  USER_PET_INFO pet;
  pet.seq = seq, pet.id = id, pet.level = level, pet.state = Define::PET_STATE::Pet;
  return pet;
}

TEST_F(OwnPets, ARecordIsUpdatedWhereItStands) {
  PetManager house;
  house.AddOrUpdate(record(1, hedgehog, 5));
  const USER_PET_INFO& held = house.GetPet(1);
  house.AddOrUpdate(record(1, hedgehog, 6));
  EXPECT_EQ(held.level, 6);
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
}

TEST_F(OwnPets, TheClockDecidesWhatIsReady) {
  const int64_t now = servers().clock.now();
  PetManager house;
  USER_PET_INFO egg = record(1, 1, 0), pupil = record(2, puppy, 1);
  egg.state = Define::PET_STATE::Egg, egg.lifeTime = now + 5;
  pupil.skillEducationTime = now + 9;
  house.AddOrUpdate(egg), house.AddOrUpdate(pupil);
  EXPECT_EQ(std::pair(house.PetCount(), house.AllPetCount()), std::pair(1, 2));
  EXPECT_FALSE(house.IsNew());
  pass(5);
  EXPECT_TRUE(house.IsHatchingCompleted(1));
  EXPECT_FALSE(house.IsTrainingCompleted());
  pass(4);
  EXPECT_TRUE(house.IsNew(2));
}

TEST_F(OwnPets, ASkillThatIsKnownOverlaps) {
  USER_PET_INFO pet = record(1, hedgehog, 2);
  pet.baseAbility = 6, pet.extendAbility[2] = 5;
  const auto overlaps = [&](int32_t base, int32_t extend) {
    PET_ITEM_DATA book;
    book.baseAbilityType = base, book.extendAbilityType = extend;
    return pets().IsAbilityOverlap(pet, &book);
  };
  EXPECT_TRUE(overlaps(6, 0));
  EXPECT_TRUE(overlaps(-1, 5));
  EXPECT_FALSE(overlaps(-1, 2));
  EXPECT_FALSE(pets().IsAbilityOverlap(pet, nullptr));
}

TEST_F(OwnPets, AMealIsToldBeforeItIsStored) {
  const USER_PET_INFO& pet = mine(puppy);
  const int32_t stamina = pet.stamina, apples = inventory().GetOtherItemCount(ITEM::ITEM_TYPE_PET_FOOD, 1);
  int32_t shown = 0, told = 0;
  const engine::Subscription heard = engine::Broker::common().received<EVENT_UPDATE_PET_LEVEL_UP>().listen(
      [&](const EVENT_UPDATE_PET_LEVEL_UP& event) { shown = pet.stamina, told = event.PetInfo.stamina; });
  awaitAnswer(NetworkProcess::Send_CG_PET_FOOD(pet.seq, item(ITEM::ITEM_TYPE_PET_FOOD, 1), 1));
  EXPECT_EQ(shown, stamina);
  EXPECT_EQ(told, pet.stamina);
  EXPECT_GT(pet.stamina, stamina);
  EXPECT_EQ(inventory().GetOtherItemCount(ITEM::ITEM_TYPE_PET_FOOD, 1), apples - 1);
}

TEST_F(OwnPets, TrainingAndLessonsBringWhatTheyPromise) {
  const USER_PET_INFO& pet = mine(puppy);
  const int32_t health = pet.health;
  ASSERT_GE(pet.currentStatPoint, 2);
  awaitAnswer(NetworkProcess::Send_CG_PET_TRAINING(pet.seq, 2, 0, 0, false));
  EXPECT_TRUE(ExtensionDefine::IsTraining(pet));
  USER_PET_INFO before;
  const engine::Subscription heard =
      engine::Broker::common().received<EVENT_TRAINING_PET_STATUS_RESULT>().listen(
          [&](const EVENT_TRAINING_PET_STATUS_RESULT& event) { before = event.BeforePetInfo; });
  awaitAnswer(NetworkProcess::Send_CG_PET_TRAINING_RESULT(pet.seq, true));
  EXPECT_EQ(before.health, health);
  EXPECT_EQ(before.healthTraining, 2);
  EXPECT_GE(pet.health, health + 2);

  const int64_t book = item(ITEM::ITEM_TYPE_PET_SKILLBOOK, 14);
  awaitAnswer(NetworkProcess::Send_CG_PET_EDUCATION(pet.seq, book, 1, true));
  awaitAnswer(NetworkProcess::Send_CG_PET_EDUCATION_RESULT(pet.seq, false));
  EXPECT_EQ(pet.extendAbility[0], 2);
  awaitAnswer(NetworkProcess::Send_CG_EQUIP_PET_LANG(pet.seq, item(ITEM::ITEM_TYPE_PET_LANGUAGE, 1), 0));
  EXPECT_EQ(pet.onTriggerAbilityIds[0], 1);
  EXPECT_FALSE(inventory().GetOtherItem(ITEM::ITEM_TYPE_PET_LANGUAGE, 1)) << "it was the only one";
}

TEST_F(OwnPets, WhoComesAlongIsKnownToTheMatch) {
  const int64_t seq = mine(puppy).seq;
  awaitAnswer(NetworkProcess::Send_CG_PET_EQUIP(seq));
  EXPECT_EQ(pets().GetEquipPet().seq, seq);
  EXPECT_EQ(player().equip.petInfo.seq, seq);
  EXPECT_GT(player().equip.petAbilityInfo.baseAbilityValue, 0);
}

TEST_F(OwnPets, ANameThatDoesNotFitStaysHere) {
  EXPECT_FALSE(NetworkProcess::Send_CG_PET_NICKNAME_CHANGE(mine(puppy).seq, std::string(62, 'x')));
  EXPECT_TRUE(servers().heard<P_CG_PET_NICKNAME_CHANGE>().empty());
}

TEST_F(OwnPets, NoMoreIsGivenThanIsOfUse) {
  USER_PET_INFO pet = record(1, puppy, 1);
  USER_ITEM_OTHER food{.seq = 1, .itemtype = ITEM::ITEM_TYPE_PET_FOOD, .iteminfo_ID = 1, .value = 50};
  const auto most = [&] { return GetItemUsePopupContext(pet, food).GetValue("MaxCount", -1); };
  pet.stamina = ExtensionDefine::MaxStamina(pet) - 21;
  EXPECT_EQ(most(), 2) << "an apple gives 20";
  pet.stamina = 0, pet.eatCnt = 4;
  EXPECT_EQ(most(), 1) << "one meal is left today";
  food.itemtype = ITEM::ITEM_TYPE_PET_TOY, food.iteminfo_ID = 2;
  EXPECT_EQ(most(), 5);
  pet.heartExp = 285;
  EXPECT_EQ(most(), 2) << "its heart is nearly full";
}

struct HoardersPets : Playing {
  HoardersPets() { account = servers::AccountKind::hoarder; }
};

TEST_F(HoardersPets, AllPagesAreFetchedAndAFullHouseTakesNoEgg) {
  EXPECT_EQ(pets().AllPetCount(), tables().PetConfig->inventoryCnt);
  EXPECT_EQ(servers().heard<P_CG_PET_LIST>().size(), 2u);
}

}  // namespace
