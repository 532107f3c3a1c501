// What the tests of the pet screen and of the lobby's pet share.
#pragma once

#include "core/saved.h"
#include "data/records/define.h"
#include "servers/pets.h"
#include "testing/playing.h"

struct PetScreen : Playing {
  static constexpr int32_t hedgehog = 1, duck = 2, puppy = 3;

  void enter(const char* tab = "btn_tab_house") {
    Saved<int32_t>("PET_GUIDE").set(1);
    go(SCENE_PET);
    if (!sees(std::string(tab) + "/on")) {
      tap(tab);
      pass(0.2);
    }
  }
  USER_PET_INFO& owned(int32_t kind) {
    for (USER_PET_INFO& pet : player().state<servers::PetHouse>().pets)
      if (pet.id == kind && pet.state == Define::PET_STATE::Pet) return pet;
    throw std::logic_error("there is no such pet");
  }
  // Puts the rewards for the pet's affection into its record, as if the servers had given them.
  void claimHearts(int32_t kind, int32_t steps, int32_t heartExp) {
    owned(kind).heartExp = heartExp;
    for (int32_t step = 0; step < steps; ++step) owned(kind).heartReward[step] = step + 1;
  }
};
