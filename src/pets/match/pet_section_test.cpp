/*
 * Drives the pet part of the match settings popup through taps and pictures, in two tests. The
 * first swaps the pet that comes along and feeds it, comparing what is on screen with the records.
 * The second empties the pet data before the popup opens, expects a loading mark in the list, and
 * then asks for the pets.
 */
#include "lobby/match_setting/game_setting_arg.h"
#include "pets/shared/pet_manager.h"
#include "pets/shared/pet_requests.h"
#include "pets/test_pets.h"
#include "ui/popup_info.h"
#include "ui/popup_types.h"

namespace {

using PetSection = PetScreen;

TEST_F(PetSection, AnotherPetComesAlongIntoAMatch) {
  open({.popupType = PopupType::POPUP_GAME_SETTING, .arg = GameSettingArg()});
  pass(0.5);
  picture("match_setting_pet");
  tap("popup_pet/pet/btn_open");
  pass(0.4);
  picture("match_pet_open");
  tap("pet_slot");
  pass(0.4);
  picture("match_pet_list");
  tap("With you");
  tap("btn_change");
  pass(0.4);
  picture("match_pet_info");
  back();
  tap("Puppy");
  tap("btn_change");
  pass(0.4);
  picture("match_pet_compare");
  tap("pivotAni/btn_ok");
  // The change goes through the player's record, so the test waits for that before it checks that
  // the pet manager names the same pet.
  waitUntil([&] { return player().equip.petInfo.id == puppy; });
  pass(0.5);
  picture("match_pet_changed");
  EXPECT_EQ(pets().GetEquipPet().id, puppy);
  tap("pet_slot/btn_feeding");
  pass(0.3);
  tap("Apple");
  tap("btn_use");
  pass(0.5);
  EXPECT_EQ(textOf("popup_pet/price/value"), "4");
  tap("pet_slot");
  pass(0.4);
  picture("match_pet_has_eaten");
  EXPECT_EQ(textOf({"list_right_pet/stamina/label", "Puppy"}), std::to_string(owned(puppy).stamina));
}

TEST_F(PetSection, PetsThatComeLateCanStillBeChosen) {
  pets() = {};  // as while the login's question is refused
  open({.popupType = PopupType::POPUP_GAME_SETTING, .arg = GameSettingArg()});
  tap("popup_pet/pet/btn_open");
  pass(0.4);
  tap("pet_slot");
  pass(0.4);
  EXPECT_TRUE(shows("@loading"));
  NetworkProcess::Send_CG_PET_LIST(0);
  waitFor("Puppy");
}

}  // namespace
