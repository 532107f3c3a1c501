// Pets.
#pragma once

#include "data/records/codec.h"
#include "data/records/item_base.h"
#include "data/records/skill_script.h"
#include "data/records/table.h"

struct PET_CONFIG_DATA {
  static constexpr data::Table table{36, "Pet_Config"};
  int32_t inventoryCnt = 0;
  int32_t playPetStamina = 0;
  int32_t nicknameChangeReqItemType = 0;
  int32_t nicknameChangeReqItemValue = 0;
  int32_t EducationTime = 0;
  int32_t EducationJustCompleteReqItemType = 0;
  int32_t EducationJustCompleteReqItemValue = 0;
  int32_t PetItemSellPriceType = 0;
  int32_t PetItemSellPriceValue = 0;
  void fields(auto&& f) {
    FIELDS(inventoryCnt, playPetStamina, nicknameChangeReqItemType, nicknameChangeReqItemValue, EducationTime,
           EducationJustCompleteReqItemType, EducationJustCompleteReqItemValue, PetItemSellPriceType,
           PetItemSellPriceValue);
  }
};

struct PET_DATA {
  static constexpr data::Table table{692, "Pet"};
  int32_t id = 0;
  int32_t petType = 0;
  int32_t levelIndex = 0;
  int32_t eatCnt = 0;
  int32_t toyCnt = 0;
  int32_t defaultStamina = 0;
  int32_t defaultHealth = 0;
  int32_t defaultAgility = 0;
  int32_t defaultInteligence = 0;
  int32_t dispositionProb = 0;
  int32_t baseAbility = 0;
  int32_t abilitySlot = 0;
  data::Text<32> baseName;
  int32_t emojiID = 0;
  data::Text<128> portrait;
  data::Text<128> smallPortrait;
  data::Text<128> ingamePrefab;
  data::Text<32> lobbyPetName;
  data::Text<32> lobbyPetDesc;
  data::Text<128> lobbyPetIcon;
  data::Text<32> ingameAniName;
  void fields(auto&& f) {
    FIELDS(id, petType, levelIndex, eatCnt, toyCnt, defaultStamina, defaultHealth, defaultAgility,
           defaultInteligence, dispositionProb, baseAbility, abilitySlot, baseName, emojiID, portrait,
           smallPortrait, ingamePrefab, lobbyPetName, lobbyPetDesc, lobbyPetIcon, ingameAniName);
  }
};

struct PET_EGG_DATA {
  static constexpr data::Table table{332, "Pet_egg"};
  int32_t id = 0;
  int32_t useProb = 0;
  data::Text<32> name;
  data::Text<32> desc;
  int32_t lifeTimeSec = 0;
  data::Text<128> image;
  data::Text<128> hatchingResource;
  void fields(auto&& f) { FIELDS(id, useProb, name, desc, lifeTimeSec, image, hatchingResource); }
};

struct PET_ABILITY_DATA {
  static constexpr data::Table table{152, "Pet_ability"};
  int32_t abilityID = 0;
  int32_t level = 0;
  int32_t conditionType = 0;
  int32_t abilityType = 0;
  int64_t abilityValue = 0;
  data::Text<128> abilityName;
  void fields(auto&& f) { FIELDS(abilityID, level, conditionType, abilityType, abilityValue, abilityName); }
};

struct PET_PROB {
  static constexpr data::Table table{12, "Pet_prob"};
  int32_t probId = 0;
  int32_t petId = 0;
  int32_t prob = 0;
  void fields(auto&& f) { FIELDS(probId, petId, prob); }
};

struct PET_LEVEL_DATA {
  static constexpr data::Table table{16, "Pet_Level_Info"};
  int32_t dispositionType = 0;
  int32_t level = 0;
  int32_t limitExp = 0;
  int32_t status = 0;
  void fields(auto&& f) { FIELDS(dispositionType, level, limitExp, status); }
};

struct PET_EMOJI_DATA {
  static constexpr data::Table table{208, "Pet_Emoji"};
  int32_t id = 0;
  int32_t type = 0;
  int32_t sort = 0;
  data::Text<32> name;
  data::Text<32> desc;
  data::Text<128> rewardResource;
  int32_t emoticonId = 0;
  void fields(auto&& f) { FIELDS(id, type, sort, name, desc, rewardResource, emoticonId); }
};

struct PET_HEART_REWARD_DATA {
  static constexpr data::Table table{180, "Pet_Heart_Reward"};
  int32_t petID = 0;
  int32_t missionID = 0;
  int32_t heartExp = 0;
  int32_t effect = 0;
  int32_t specialReward = 0;
  REWARD_ITEM_INFO rewardItem_1;
  REWARD_ITEM_INFO rewardItem_2;
  void fields(auto&& f) {
    FIELDS(petID, missionID, heartExp, effect, specialReward, rewardItem_1, rewardItem_2);
  }
};

// Two possible daily gifts, each with its probability.
struct LOBBY_PET_REWARD_DATA {
  static constexpr data::Table table{172, "Pet_lobby_reward"};
  int32_t cnt = 0;
  int32_t prob1 = 0;
  REWARD_ITEM_INFO rewardItem_1;
  int32_t prob2 = 0;
  REWARD_ITEM_INFO rewardItem_2;
  void fields(auto&& f) { FIELDS(cnt, prob1, rewardItem_1, prob2, rewardItem_2); }
};

struct PET_ITEM_DATA {
  static constexpr data::Table table{236, "Pet_item"};
  int32_t id = 0;
  int32_t restrictionStat = 0;
  int32_t restrictionValue = 0;
  int32_t baseAbilityType = 0;
  int32_t extendAbilityType = 0;
  int32_t educationTime = 0;
  int32_t recoveryStamina = 0;
  int32_t exclusivePetID = 0;
  int32_t exclusiveHeart = 0;
  int32_t exclusiveNoneHeart = 0;
  int32_t addExp = 0;
  data::Text<32> name;
  data::Text<32> desc;
  data::Text<128> image;
  void fields(auto&& f) {
    FIELDS(id, restrictionStat, restrictionValue, baseAbilityType, extendAbilityType, educationTime,
           recoveryStamina, exclusivePetID, exclusiveHeart, exclusiveNoneHeart, addExp, name, desc, image);
  }
};

struct PET_DISPOSITION_DADA {
  static constexpr data::Table table{56, "Pet_disposition"};
  int32_t dispositionID = 0;
  int32_t maxLevel = 0;
  int32_t playExp = 0;
  int32_t increseStatusType = 0;
  int32_t increseStatusProb = 0;
  data::Text<32> name;
  int32_t maxStatus = 0;
  void fields(auto&& f) {
    FIELDS(dispositionID, maxLevel, playExp, increseStatusType, increseStatusProb, name, maxStatus);
  }
};

struct PET_DISPOSITION_PROB {
  static constexpr data::Table table{12, "Pet_disposition_prob"};
  int32_t petGroupId = 0;
  int32_t dispositionType = 0;
  int32_t prob = 0;
  void fields(auto&& f) { FIELDS(petGroupId, dispositionType, prob); }
};

struct PET_STATUS_DATA {
  static constexpr data::Table table{68, "Pet_Stat"};
  int32_t statusType = 0;
  int32_t healthStamina = 0;
  int32_t abilityAgility = 0;
  std::array<int32_t, 6> increaseExtendAbilitySlot{};
  data::Text<32> name;
  void fields(auto&& f) {
    FIELDS(statusType, healthStamina, abilityAgility, increaseExtendAbilitySlot, name);
  }
};

struct PET_LANG_INFO {
  static constexpr data::Table table{332, "Pet_language"};
  int32_t langType = 0;
  int32_t id = 0;
  int32_t staminaConsume = 0;
  ScriptText<256> scriptList;
  data::Text<32> name;
  data::Text<32> desc;
  void fields(auto&& f) { FIELDS(langType, id, staminaConsume, scriptList, name, desc); }
};

struct PET_LANG_OPEN_INFO {
  static constexpr data::Table table{40, "Pet_language_slot"};
  int32_t langType = 0;
  int32_t openLevel = 0;
  data::Text<32> lockString;
  void fields(auto&& f) { FIELDS(langType, openLevel, lockString); }
};
