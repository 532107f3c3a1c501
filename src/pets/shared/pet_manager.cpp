#include "pets/shared/pet_manager.h"

#include "core/item_terms.h"
#include "data/records/rows_pet.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "rules/pet_rules.h"
#include "text/format.h"

namespace {

bool isHatched(const USER_PET_INFO& egg) { return ExtensionDefine::isEgg(egg) && now() >= egg.lifeTime; }

bool isTrained(const USER_PET_INFO& pet) {
  return hasEnded(pet.trainingTime) || hasEnded(pet.skillEducationTime);
}

template <class Pets>
bool any(const Pets& pets, bool (*matches)(const USER_PET_INFO&)) {
  return std::ranges::any_of(pets, [&](const auto& held) { return matches(held.second); });
}

}  // namespace

void PetManager::AddOrUpdate(const USER_PET_INFO& info) {
  if (const auto held = dicPetInfo_.find(info.seq); held != dicPetInfo_.end()) {
    held->second = info;
    return;
  }
  if (info.seq < 1) return;
  if (tables().PetDatas.find(info.id) || tables().PetEggDatas.find(info.id))
    dicPetInfo_.emplace(info.seq, info);
  else
    engine::logWarning(text::format("the pet {0} is of the unknown kind {1}", info.seq, info.id));
}

void PetManager::UpdateLang(int64_t petSeq, std::span<const int32_t> langs) {
  const auto held = dicPetInfo_.find(petSeq);
  if (held == dicPetInfo_.end()) return;
  auto& known = held->second.onTriggerAbilityIds;
  std::ranges::copy(langs.first(std::min(langs.size(), known.size())), known.begin());
}

const USER_PET_INFO& PetManager::GetPet(int64_t petSeq) const {
  static const USER_PET_INFO none;
  const auto held = dicPetInfo_.find(petSeq);
  return held != dicPetInfo_.end() ? held->second : none;
}

std::vector<USER_PET_INFO> PetManager::AllPet() const {
  std::vector<USER_PET_INFO> all;
  for (const auto& [seq, pet] : dicPetInfo_) all.push_back(pet);
  return all;
}

int32_t PetManager::PetCount() const {
  return static_cast<int32_t>(std::ranges::count_if(
      dicPetInfo_, [](const auto& held) { return !ExtensionDefine::isEgg(held.second); }));
}

const USER_PET_INFO* PetManager::GetDefaultPet() const {
  const auto rank = [](const USER_PET_INFO& pet) {
    return std::tuple(!ExtensionDefine::isEgg(pet), pet.level, pet.id);
  };
  const USER_PET_INFO* best = nullptr;
  for (const auto& [seq, pet] : dicPetInfo_)
    if (!best || rank(pet) > rank(*best)) best = &pet;
  return best;
}

const USER_PET_INFO* PetManager::GetHatchingCompletedEgg() const {
  const USER_PET_INFO* best = nullptr;
  for (const auto& [seq, egg] : dicPetInfo_)
    if (isHatched(egg) && (!best || egg.id > best->id)) best = &egg;
  return best;
}

bool PetManager::IsHatchingCompleted(int64_t seq) const { return holds(seq) && isHatched(GetPet(seq)); }
bool PetManager::IsHatchingCompleted() const { return any(dicPetInfo_, isHatched); }
bool PetManager::IsTrainingCompleted(int64_t seq) const { return isTrained(GetPet(seq)); }
bool PetManager::IsTrainingCompleted() const { return any(dicPetInfo_, isTrained); }
bool PetManager::IsLobbyPetReward() const { return any(dicPetInfo_, ExtensionDefine::IsEnableLobbyPet); }

bool PetManager::beginDay(int64_t seq) {
  const auto held = dicPetInfo_.find(seq);
  if (held == dicPetInfo_.end() || now() < held->second.resetTime) return false;
  ExtensionDefine::DailyReset(held->second);
  return true;
}

bool PetManager::IsAbilityOverlap(const USER_PET_INFO& petInfo, const PET_ITEM_DATA* itemData) const {
  if (!itemData || !ExtensionDefine::IsVaild(petInfo)) return false;
  const int32_t ability =
      itemData->baseAbilityType < 0 ? itemData->extendAbilityType : itemData->baseAbilityType;
  const PET_ABILITY_DATA* row = tables().PetAbilities.find({ability, petInfo.level});
  return row && (petInfo.baseAbility == row->abilityType ||
                 std::ranges::any_of(petInfo.extendAbility,
                                     [&](int32_t known) { return known >= 1 && known == row->abilityType; }));
}
