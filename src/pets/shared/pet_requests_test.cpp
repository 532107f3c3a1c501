#include "pets/shared/pet_requests.h"

#include "data/records/define.h"
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "items/owned/inventory.h"
#include "net/messages/pets.h"
#include "pets/shared/pet_events.h"
#include "pets/shared/pet_manager.h"
#include "rules/pet_rules.h"
#include "testing/playing.h"

namespace {

using ITEM = Define::ITEM_TYPE;
constexpr int32_t puppy = 3;

struct OwnPets : Playing {
  const USER_PET_INFO& mine(int32_t kind) {
    for (const USER_PET_INFO& pet : pets().AllPet())
      if (pet.id == kind && pet.state == Define::PET_STATE::Pet) return pets().GetPet(pet.seq);
    return pets().GetPet(0);
  }
  int64_t item(int32_t type, int32_t id) { return inventory().GetOtherItem(type, id)->seq; }
  void awaitAnswer(const net::Sent& sent) {
    waitUntil([&] { return !sent || sent.state()->stage >= net::Sent::Stage::released; });
    pass(1);  // another message may have released it
  }
};

TEST_F(OwnPets, AMealIsToldBeforeItIsStored) {
  const USER_PET_INFO& pet = mine(puppy);
  const int32_t stamina = pet.stamina, apples = inventory().GetOtherItemCount(ITEM::ITEM_TYPE_PET_FOOD, 1);
  int32_t shown = 0, told = 0;
  const engine::Subscription heard = engine::Broker::common().received<EVENT_UPDATE_PET_LEVEL_UP>().listen(
      [&](const EVENT_UPDATE_PET_LEVEL_UP& event) {
        shown = pet.stamina;
        told = event.PetInfo.stamina;
      });
  awaitAnswer(NetworkProcess::Send_CG_PET_FOOD(pet.seq, item(ITEM::ITEM_TYPE_PET_FOOD, 1), 1));
  EXPECT_EQ(shown, stamina);
  EXPECT_EQ(told, pet.stamina);
  EXPECT_GT(pet.stamina, stamina);
  EXPECT_EQ(inventory().GetOtherItemCount(ITEM::ITEM_TYPE_PET_FOOD, 1), apples - 1);
}

TEST_F(OwnPets, AreAskedForAgainWhereTheLoginsRequestWasRefused) {
  const size_t held = pets().AllPet().size();
  servers().refuse<P_CG_PET_LIST>(PACKET_ERROR_CODE::ERROR_UI_LOCKED_FUNCTION);
  restart();
  servers().restore();
  ASSERT_TRUE(pets().AllPet().empty());
  go(SCENE_PET);
  tapAt({640, 30});
  picture("pets_asked_again");
  EXPECT_EQ(pets().AllPet().size(), held);
  EXPECT_TRUE(shows("Hedgehog")) << "it comes along";
  EXPECT_FALSE(shows("Nobody is here yet"));
}

TEST_F(OwnPets, TrainingAndLessonsBringWhatTheyPromise) {
  const USER_PET_INFO& pet = mine(puppy);
  const int32_t health = pet.health;
  ASSERT_GE(pet.currentStatPoint, 2);
  awaitAnswer(NetworkProcess::Send_CG_PET_TRAINING(pet.seq, 2, 0, 0, false));
  EXPECT_TRUE(pet.isTraining());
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

struct HoardersPets : Playing {
  HoardersPets() { account = servers::AccountKind::hoarder; }
};

TEST_F(HoardersPets, AllPagesAreFetched) {
  EXPECT_EQ(pets().AllPetCount(), tables().PetConfig->inventoryCnt);
  EXPECT_EQ(servers().heard<P_CG_PET_LIST>().size(), 2u);
}

}  // namespace
