#include "pets/lobby_pet.h"

#include "net/messages/pets.h"
#include "pets/shared/pet_manager.h"
#include "pets/test_pets.h"

namespace {

struct LobbyPets : PetScreen {
  LobbyPets() { startsByItself = false; }

  LobbyPet& pet() { return *the("LobbyPet_Agent/lobby").parent()->get<LobbyPet>(); }
  void walk(int32_t kind) {
    claimHearts(kind, 4, 200);
    player().equip.petEquipInfo.lobbyPetSeq = owned(kind).seq;
    player().equip.petEquipInfo.resetTime = servers().clock.now() + 3600;
  }
};

TEST_F(LobbyPets, ItWalksAboutAndLikesToBeTouched) {
  walk(puppy);
  start();
  pass(1);
  picture("lobby_pet");
  std::set<PetState> seen;
  const engine::Vec3 place = pet().object().position();
  const float screen = the("Anchor").worldScale().x;
  for (int moment = 0; moment < 1200; ++moment) {
    pass(0.05);
    seen.insert(pet().state());
    const engine::Vec3 at = pet().object().worldPosition() - the("LobbyPet_Agent/Area").worldPosition();
    EXPECT_LT(std::abs(at.x), 90 * screen) << "it stays between the buttons";
    EXPECT_LT(std::abs(at.y), 200 * screen);
  }
  EXPECT_NE(pet().object().position().x, place.x);
  EXPECT_TRUE(seen.contains(PetState::Walk) && seen.contains(PetState::Run) && seen.contains(PetState::Idle));
  for (int tries = 0; tries < 20 && pet().state() != PetState::Touch; ++tries) tap("lobby/touch");
  picture("lobby_pet_touched");
  EXPECT_EQ(pet().state(), PetState::Touch);
}

TEST_F(LobbyPets, ItTurnsBackAtEveryEdgeOfItsPlace) {
  walk(puppy);
  start();
  pass(1);
  const engine::Vec3 middle = the("LobbyPet_Agent/Area").position();
  for (const engine::Vec3 side : {engine::Vec3{-1, 0, 0}, {1, 0, 0}, {0, 1, 0}, {0, -1, 0}}) {
    constexpr float outside = 200;
    waitUntil([&] { return pet().state() == PetState::Idle; });
    pet().object().setPosition(middle + side * outside);
    pass(0.15);
    EXPECT_EQ(pet().state(), PetState::OutOfArea) << side.x << ' ' << side.y;
    waitUntil([&] { return pet().state() != PetState::OutOfArea; });
    const engine::Vec3 way = pet().object().position() - middle;
    EXPECT_LT(way.x * side.x + way.y * side.y, outside) << side.x << ' ' << side.y;
  }
}

TEST_F(LobbyPets, OnceADayItBringsAPresent) {
  walk(hedgehog);
  player().equip.petEquipInfo.resetTime = servers().clock.now() - 1;
  start();
  pass(0.6);
  picture("lobby_pet_runs");
  EXPECT_EQ(pet().state(), PetState::Reward);
  tapAt(sight::middleOf(the("btn_message")));
  pass(0.3);
  EXPECT_GT(popups(), 0) << "it runs behind the mail's button, which still works";
  back();
  pass(0.3);
  waitUntil([&] { return pet().state() == PetState::RewardComplete; });
  pass(0.5);
  picture("lobby_pet_present");

  restart();
  pass(1);
  EXPECT_EQ(pet().state(), PetState::RewardComplete) << "it still waits";
  tap("lobby/reward");
  waitFor("has brought you something");
  picture("lobby_pet_thanked");
  EXPECT_EQ(servers().heard<P_CG_PET_LOBBY_REWARD>().size(), 1u);
  EXPECT_GT(pets().GetPetEquipInfo().resetTime, servers().clock.now());
  pass(3);
  EXPECT_NE(pet().state(), PetState::RewardComplete);
  EXPECT_FALSE(sees("lobby/reward"));
}

TEST_F(LobbyPets, APresentThatIsRefusedLeavesThePetFree) {
  walk(hedgehog);
  player().equip.petEquipInfo.resetTime = servers().clock.now() - 1;
  start();
  waitUntil([&] { return pet().state() == PetState::RewardComplete; });
  servers().refuse<P_CG_PET_LOBBY_REWARD>(PACKET_ERROR_CODE::ERROR_PET_LOBBY_REWARD);
  tap("lobby/reward");
  pass(3);
  picture("lobby_pet_refused");
  EXPECT_NE(pet().state(), PetState::RewardComplete);
}

TEST_F(LobbyPets, NobodyWalksWithoutBeingAsked) {
  start();
  pass(1);
  EXPECT_FALSE(sees("LobbyPet_Agent/lobby"));
}

}  // namespace
