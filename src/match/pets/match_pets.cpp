#include "match/pets/match_pets.h"

#include "data/records/rows_pet.h"
#include "data/records/user_equip.h"
#include "data/tables/data_manager.h"
#include "match/core/ingame_main.h"
#include "net/messages/match_abilities.h"

using engine::Routine;

int32_t petStaminaLeft(const Player& player) {
  const int64_t left = int64_t{player.EquipInfo().petInfo.stamina} - player.GetPetUseStamina();
  return static_cast<int32_t>(std::clamp<int64_t>(left, 0, INT32_MAX));
}

const PET_LANG_INFO* petLanguageOf(const Player& player, int32_t slot) {
  if (slot < 0 || slot >= petLanguageSlots) return nullptr;
  return tables().PetLangInfo.find(player.EquipInfo().petInfo.onTriggerAbilityIds[slot]);
}

namespace {

Routine Deferred_GC_USE_PET_LANG(ingame_main& main, P_GC_USE_PET_LANG p) {
  if (!main.IsLocalPlayer(p.playerID)) co_return;
  auto& used = main.notes<MatchPets>().usedLanguage;
  if (p.usePetSlot >= 0)
    used.insert(p.playerID);
  else
    used.erase(p.playerID);
}
const MatchHandler usePetLang{Deferred_GC_USE_PET_LANG};

Routine Deferred_GC_USE_PET_STAMINA(ingame_main& main, P_GC_USE_PET_STAMINA p) {
  if (main.IsWatcher()) co_return;
  main.ExpectPlayer(p.playerID).UpdatePetUseStamina(p.petUseStamina);
}
const MatchHandler usePetStamina{Deferred_GC_USE_PET_STAMINA};

}  // namespace
