// The pets without the eggs, for the lists of the training and the languages.
#pragma once

#include "rules/pet_rules.h"

inline std::vector<USER_PET_INFO> hatchedPets(const std::vector<USER_PET_INFO>& all) {
  std::vector<USER_PET_INFO> hatched;
  std::ranges::copy_if(all, std::back_inserter(hatched),
                       [](const USER_PET_INFO& pet) { return !ExtensionDefine::isEgg(pet); });
  return hatched;
}
