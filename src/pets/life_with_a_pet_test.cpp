#include "net/messages/pets.h"
#include "pets/shared/pet_manager.h"
#include "pets/test_pets.h"

namespace {

struct LifeWithAPet : PetScreen {};

TEST_F(LifeWithAPet, LeadsFromTheEggIntoAMatch) {
  enter("btn_tab_shop");
  tap({"btn_purchase", "3,000"});
  tap("btn_ok");
  pass(1);
  const int64_t seq = player().state<servers::PetHouse>().pets.back().seq;
  const auto pet = [&]() -> USER_PET_INFO& {
    return *std::ranges::find(player().state<servers::PetHouse>().pets, seq, &USER_PET_INFO::seq);
  };
  std::erase_if(player().state<servers::PetHouse>().pets,
                [&](const USER_PET_INFO& other) { return other.seq != seq; });
  player().equip.petEquipInfo = {};
  servers().clock.set(servers().clock.now() + 3700);
  restart();
  enter();
  tap("Ready!");
  tap("btn_ok");
  pass(5);
  ASSERT_EQ(pet().state, Define::PET_STATE::Pet);

  pet().stamina = 3;
  restart();
  enter();
  tap("btn_feeding");
  tap("Cherry Cake");
  tap("btn_use");
  pass(5);
  EXPECT_GT(pet().level, 1);
  tap("btn_name");
  type("anchor/info/area", "Waffle");
  tap("Btn/btn_ok");
  tap("confirm/btn_ok");
  pass(0.5);

  tap("btn_tab_training");
  tap("Waffle");
  tap("btn_stat");
  tap("right_stat_info/iq/btn_max");
  tap("btn_immediate_completion");
  tap("btn_ok");
  pass(0.6);
  tap("Btn/btn_ok");
  pass(0.3);
  EXPECT_EQ(pet().currentStatPoint, 0);
  tap("btn_tab_lang");
  tap("Waffle");
  tap("Run, run!");
  tap("btn_change");
  pass(0.5);
  EXPECT_EQ(pet().onTriggerAbilityIds[0], 4);

  for (int32_t step = 0; step < 4; ++step) pet().heartReward[step] = step + 1;
  restart();
  enter();
  tap("btn_lobby/off");
  waitFor("@lobbypet_toast_1");
  tap("btn_back");
  waitUntil([this] { return sees("LobbyPet_Agent/lobby"); });
  tap("lobby/reward");
  waitFor("has brought you something");
  tap("lobby/touch");
  picture("life_lobby");

  tap("btn_game_start");
  tap("btn_03");
  tap("popup_pet/pet/btn_open");
  tap("pet_slot");
  tap("Waffle");
  tap("btn_equip");
  waitUntil([&] { return player().equip.petInfo.seq == seq; });
  back();
  tap("btn_start");
  waitUntil([this] { return scene() == SCENE_GAME && sees("INGAME_BTN_PET_LANG"); }, 60);
  const int32_t stamina = pet().stamina;
  waitFor("Roll", 60);
  pass(2);
  picture("life_match");
  tap("btn_lang");
  tap("slots/support");
  picture("life_choice");
  tap("btn_use");
  pass(1);
  picture("life_speaks");
  EXPECT_TRUE(shows("Instead of rolling, go two blocks on."));
  pass(6);
  picture("life_moved");
  EXPECT_EQ(pet().stamina, stamina - 10);
}

}  // namespace
