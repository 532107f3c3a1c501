// The pets of an account.
#pragma once

#include "data/records/pet_records.h"
#include "servers/player.h"

namespace servers {

// `player.state<PetHouse>()`, by rising serial number. What comes along into a match is a copy in `equip`.
struct PetHouse {
  std::vector<USER_PET_INFO> pets;
};

USER_PET_INFO& addEgg(Player& player, int32_t eggId);
USER_PET_INFO& addPet(Player& player, int32_t petId, int32_t level = 1);
bool isPetHouseFull(Player& player);
void tirePet(Player& player, int64_t petSeq, int32_t effort);  // costs it stamina

}  // namespace servers
