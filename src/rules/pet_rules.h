// How a pet grows: levels, heart steps with their rewards, and what it may do today.
#pragma once

#include "data/records/define.h"
#include "data/records/pet_records.h"

// What a heart step gives: items, or something special in their place.
struct PetHeartRewardTypes {
  enum Type : int32_t { Normal, Emoji, LobbyPet };
};

namespace ExtensionDefine {

inline bool IsVaild(const USER_PET_INFO& pet) { return pet.seq > 0; }
inline bool isEgg(const USER_PET_INFO& pet) { return pet.state == Define::PET_STATE::Egg; }

// --- levels; each disposition has its own
int32_t MaxLevel(const USER_PET_INFO& pet);
int32_t PetLevelToExp(int32_t disposition, int32_t level);
int32_t LevelToExp(const USER_PET_INFO& pet, int32_t level);  // beyond the last level: that of the last
inline int32_t CurrentLevelToExp(const USER_PET_INFO& pet) { return LevelToExp(pet, pet.level); }
inline int32_t NextLevelToExp(const USER_PET_INFO& pet) { return LevelToExp(pet, pet.level + 1); }

// --- heart steps, from 1; each is reached first and its reward claimed afterwards
int32_t MaxHeartStep(const USER_PET_INFO& pet);
int32_t HeartExpToStep(const USER_PET_INFO& pet);  // the one that is reached
bool IsMaxHeartStep(const USER_PET_INFO& pet);
int32_t HeartStepToExp(const USER_PET_INFO& pet, int32_t step);
inline int32_t HeartStepToExp(const USER_PET_INFO& pet) { return HeartStepToExp(pet, HeartExpToStep(pet)); }
int32_t CompletedLastHeartStep(const USER_PET_INFO& pet);       // how many are claimed
int32_t GetCompletedHeartRewardStep(const USER_PET_INFO& pet);  // the highest one claimed
int32_t GetNextHeartRewardStep(const USER_PET_INFO& pet);
int32_t AdditionalRewardAbilityValue(const USER_PET_INFO& pet);
bool IsHeartReward(const USER_PET_INFO& pet);                    // whether any reward waits to be claimed
bool IsHeartReward(const USER_PET_INFO& pet, int32_t rewardId);  // whether this reward waits to be claimed
bool IsEnableLobbyPet(const USER_PET_INFO& pet);

// --- care
int32_t MaxStamina(const USER_PET_INFO& pet);
inline bool IsMaxStamina(const USER_PET_INFO& pet) { return pet.stamina >= MaxStamina(pet); }
int32_t MaxToyCount(const USER_PET_INFO& pet);
int32_t EnableEatCount(const USER_PET_INFO& pet);  // left for today
int32_t EnableToyCount(const USER_PET_INFO& pet);
inline void DailyReset(USER_PET_INFO& pet) { pet.eatCnt = pet.toyCnt = 0; }
bool isLearning(const USER_PET_INFO& pet);  // a training or a lesson isn't over yet
bool IsFoodLock(const USER_PET_INFO& pet);
bool IsToyLock(const USER_PET_INFO& pet);

}  // namespace ExtensionDefine
