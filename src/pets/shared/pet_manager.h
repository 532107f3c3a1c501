// The player's pets and eggs, and which of them comes along into matches or walks in the lobby. How a pet
// grows stands in rules/pet_rules.h; the requests in pet_requests.h.
//
//   const USER_PET_INFO& pet = pets().GetEquipPet();
//   if (ExtensionDefine::IsVaild(pet)) show(pet.stamina);
#pragma once

#include <functional>
#include <map>
#include <span>
#include <vector>

#include "core/game_state.h"
#include "data/records/pet_records.h"

struct PET_ITEM_DATA;

class PetManager {
 public:
  // Changes the record of a known pet in place, so whoever holds the pet sees the new values. Drops a pet
  // that no table knows.
  void AddOrUpdate(const USER_PET_INFO& info);
  void RemovePet(int64_t petSeq) { dicPetInfo_.erase(petSeq); }
  void UpdateEquip(const USER_PET_EQUIP_INFO& equipInfo) { equipInfo_ = equipInfo; }
  void UpdateLang(int64_t petSeq, std::span<const int32_t> langs);

  const USER_PET_INFO& GetPet(int64_t petSeq) const;  // an empty record for one that is not held
  bool holds(int64_t petSeq) const { return dicPetInfo_.contains(petSeq); }
  bool isKnown = false;                       // all pets have come, although there may be none
  std::vector<USER_PET_INFO> AllPet() const;  // with the eggs, in the order in which they came
  int32_t AllPetCount() const { return static_cast<int32_t>(dicPetInfo_.size()); }
  int32_t PetCount() const;  // without eggs
  // The pet of the highest level, or an egg if there is no pet. Null if there is no egg either.
  const USER_PET_INFO* GetDefaultPet() const;

  const USER_PET_EQUIP_INFO& GetPetEquipInfo() const { return equipInfo_; }
  bool IsEquipped() const { return equipInfo_.equipPetSeq > 0; }
  bool IsLobbyEquipped() const { return equipInfo_.lobbyPetSeq > 0; }
  const USER_PET_INFO& GetEquipPet() const { return GetPet(equipInfo_.equipPetSeq); }
  const USER_PET_INFO& GetLobbyPet() const { return GetPet(equipInfo_.lobbyPetSeq); }

  // --- what waits for the player, by the server's clock
  const USER_PET_INFO* GetHatchingCompletedEgg() const;
  bool IsHatchingCompleted(int64_t seq) const;
  bool IsHatchingCompleted() const;
  bool IsTrainingCompleted(int64_t seq) const;  // of the body or of a skill
  bool IsTrainingCompleted() const;
  bool IsNew(int64_t seq) const { return IsHatchingCompleted(seq) || IsTrainingCompleted(seq); }
  bool IsNew() const { return IsHatchingCompleted() || IsTrainingCompleted(); }
  bool IsLobbyPetReward() const;  // some pet may walk in the lobby

  // Gives a pet all meals and games of a new day. False, and nothing, before its reset time has come.
  bool beginDay(int64_t seq);

  // Whether the pet has the ability already that the item would teach.
  bool IsAbilityOverlap(const USER_PET_INFO& petInfo, const PET_ITEM_DATA* itemData) const;

  // Lets the player choose its food, or tells why it doesn't eat now. `onCallback` runs once it has eaten.
  void OnFeed(const USER_PET_INFO& pet, std::function<void()> onCallback = {}) const;

 private:
  std::map<int64_t, USER_PET_INFO> dicPetInfo_;
  USER_PET_EQUIP_INFO equipInfo_;
};
inline PetManager& pets() { return gameState<PetManager>(); }
