// What the lists of the pet screen are filled with.
#pragma once

#include "core/context.h"
#include "pets/shared/pet_manager.h"
#include "rules/pet_rules.h"

// "PetList": those that have hatched.
inline Context hatchedPets(const std::vector<USER_PET_INFO>& all) {
  std::vector<USER_PET_INFO> hatched;
  std::ranges::copy_if(all, std::back_inserter(hatched),
                       [](const USER_PET_INFO& pet) { return !ExtensionDefine::isEgg(pet); });
  Context context;
  context.AddContextData("PetList", std::move(hatched));
  return context;
}
