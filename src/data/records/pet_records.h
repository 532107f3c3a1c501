// Pets, and the decorations a player shows.
#pragma once

#include "data/records/codec.h"
#include "data/records/define.h"

struct USER_PET_INFO {
  int64_t seq = 0;
  int32_t id = 0;
  int32_t state = 0;  // Define::PET_STATE
  int64_t lifeTime = 0;
  int64_t skillEducationTime = 0;
  int64_t trainingTime = 0;
  int32_t currentStatPoint = 0;
  int32_t stamina = 0;
  int32_t health = 0;
  int32_t agility = 0;
  int32_t inteligence = 0;
  int32_t healthTraining = 0;
  int32_t agilityTraining = 0;
  int32_t inteligenceTraining = 0;
  int32_t level = 0;
  int32_t exp = 0;
  int32_t heartExp = 0;
  int32_t dispositionID = 0;
  int32_t eatCnt = 0;
  int32_t toyCnt = 0;
  int64_t resetTime = 0;
  int32_t baseAbility = 0;
  int32_t baseAbilityAddStatValue = 0;
  int32_t baseAbilityTraining = 0;
  int32_t extendAbilityTrainingSlot = 0;
  int32_t extendAbilityTraining = 0;
  std::array<int32_t, 6> extendAbility{};
  std::array<int32_t, 6> extendAbilityAddStatValue{};
  std::array<int32_t, 3> onTriggerAbilityIds{};
  std::array<int32_t, 16> heartReward{};
  data::Name petName;
  // A training or a lesson has begun. Also when it is over, until its result was asked for.
  bool isTraining() const { return trainingTime > 0 || skillEducationTime > 0; }
  void fields(auto&& f) {
    FIELDS(seq, id, state, lifeTime, skillEducationTime, trainingTime, currentStatPoint, stamina, health,
           agility, inteligence, healthTraining, agilityTraining, inteligenceTraining, level, exp, heartExp,
           dispositionID, eatCnt, toyCnt, resetTime, baseAbility, baseAbilityAddStatValue,
           baseAbilityTraining, extendAbilityTrainingSlot, extendAbilityTraining, extendAbility,
           extendAbilityAddStatValue, onTriggerAbilityIds, heartReward, petName);
  }
};

struct USER_PET_EQUIP_INFO {
  int64_t equipPetSeq = 0;
  int64_t lobbyPetSeq = 0;
  int64_t resetTime = 0;
  std::array<int32_t, 128> emojiList{};
  void fields(auto&& f) { FIELDS(equipPetSeq, lobbyPetSeq, resetTime, emojiList); }
};

struct USER_PET_ABILITY_INFO {
  int32_t baseAbilityType = 0;
  int32_t baseAbilityValue = 0;
  std::array<int32_t, 6> extendAbilityType{};
  std::array<int32_t, 6> extendAbilityValue{};
  void fields(auto&& f) { FIELDS(baseAbilityType, baseAbilityValue, extendAbilityType, extendAbilityValue); }
};

struct USER_PET_EMOJI_INFO {
  int32_t id = 0;
};

struct USER_DECO_EQUIP_INFO {
  int32_t topRankerCnt = 0;
  std::array<int32_t, 8> ids{};  // by Define::DECO_TYPE - 1
  void fields(auto&& f) { FIELDS(topRankerCnt, ids); }
  // `flagID` is the flag of the player's country, which cannot be changed. 0 for a slot that does not exist.
  int32_t GetEquipId(int32_t slot, int32_t flagID) const {
    if (slot == Define::DECO_TYPE::MCC - 1) return flagID;
    return slot >= 0 && slot < std::ssize(ids) ? ids[slot] : 0;
  }
};
