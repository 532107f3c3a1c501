// Characters: the catalogue, their levels, abilities, voices and titles.
#pragma once

#include "data/records/codec.h"
#include "data/records/converted.h"
#include "data/records/table.h"

inline float fromTenths(int32_t value) { return value * 0.1f; }

struct ITEM_CHARACTER {
  static constexpr data::Table table{776, "Item_Character"};
  int32_t itemInfoID = 0;
  int32_t max_enchant = 0;
  int32_t equip_flag = 0;
  int32_t enchant_flag = 0;
  int32_t random_smelt_prob_id = 0;
  int32_t smelt_flag = 0;
  int32_t levelIndex = 0;  // of the file with its levels
  int32_t plus_flag = 0;
  int32_t backwardID = 0;
  data::Text<32> nameIndex;
  data::Text<64> explainIndex;
  data::Text<32> largeportraitName;
  data::Text<32> prefabName;
  data::Text<64> landmarkPrefabName;
  data::Text<128> portraitName;
  data::Text<128> smallportraitName;
  data::Text<128> evolutionFlagName;
  data::Text<64> touchSoundName;
  data::Text<32> itemGetPlaceInfoID;
  data::Text<32> itemGetPlaceInfoDesc;
  int32_t use3D = 0;
  void fields(auto&& f) {
    FIELDS(itemInfoID, max_enchant, equip_flag, enchant_flag, random_smelt_prob_id, smelt_flag, levelIndex,
           plus_flag, backwardID, nameIndex, explainIndex, largeportraitName, prefabName, landmarkPrefabName,
           portraitName, smallportraitName, evolutionFlagName, touchSoundName, itemGetPlaceInfoID,
           itemGetPlaceInfoDesc, use3D);
  }
};

// Draws a character by one of its probability ids.
struct ITEM_CHARACTER_TICKET {
  static constexpr data::Table table{316, "Item_Character_Ticket"};
  int32_t itemInfoID = 0;
  int32_t grade = 0;
  std::array<int32_t, 10> probability_ID{};
  int32_t useType = 0;
  data::Text<128> mail_DisplayResource;
  data::Text<32> mail_NameStringIndex;
  data::Text<32> nameStringIndex;
  int32_t itemCharacterID = 0;
  int32_t itemCharacterGrade = 0;
  data::Text<32> itemGetPlaceInfoID;
  data::Text<32> itemGetPlaceInfoDesc;
  void fields(auto&& f) {
    FIELDS(itemInfoID, grade, probability_ID, useType, mail_DisplayResource, mail_NameStringIndex,
           nameStringIndex, itemCharacterID, itemCharacterGrade, itemGetPlaceInfoID, itemGetPlaceInfoDesc);
  }
};

// What a new user starts with.
struct CREATE_SCENE_CHRACTER_INFO {
  static constexpr data::Table table{96, "CreateScene_Char_List"};
  int32_t itemInfoID_Char = 0;
  int32_t itemInfoID_Dice = 0;
  std::array<int32_t, 9> itemInfoID_skill{};
  std::array<int32_t, 4> itemInfoID_Intance{};
  std::array<int64_t, 4> itemInfoID_Intance_Value{};
  int32_t changeNicknameCount = 0;
  void fields(auto&& f) {
    FIELDS(itemInfoID_Char, itemInfoID_Dice, itemInfoID_skill, itemInfoID_Intance, itemInfoID_Intance_Value,
           changeNicknameCount);
  }
};

struct CHARACTER_LEVEL {
  int64_t exp = 0;
  int64_t enchantexp = 0;
  int32_t sell_ItemType = 0;
  int64_t sell_ItemValue = 0;
  void fields(auto&& f) { FIELDS(exp, enchantexp, sell_ItemType, sell_ItemValue); }
};

// Row k is for level k + 1. Its elements are for the grades, from 0 on.
struct CHARACTER_LEVEL_INFO {
  static constexpr data::Table table{308, "Char_Level_Info_{0}"};
  std::array<CHARACTER_LEVEL, 11> levelInfo;
  void fields(auto&& f) { FIELDS(levelInfo); }
};

struct CHARACTER_ENCHANT_RATE {
  int32_t rate = 0;
  int32_t value = 0;
  void fields(auto&& f) { FIELDS(rate, value); }
};

struct CHARACTER_DATA_INFO {
  static constexpr data::Table table{36, "CharacterData"};
  int32_t enchant_pricetype = 0;
  int64_t enchant_pricevalue = 0;
  std::array<CHARACTER_ENCHANT_RATE, 3> enchantRate;
  void fields(auto&& f) { FIELDS(enchant_pricetype, enchant_pricevalue, enchantRate); }
};

struct CHARACTER_ENCHANT_INFO {
  static constexpr data::Table table{20, "Character_EnchantInfo"};
  int32_t active = 0;
  int32_t limitLevel = 0;
  int32_t smelt_ItemType = 0;
  int64_t smelt_ItemValue = 0;
  void fields(auto&& f) { FIELDS(active, limitLevel, smelt_ItemType, smelt_ItemValue); }
};

// A step of the inventory's size and the price of getting there.
struct CHARACTER_INVENTORY_INFO {
  static constexpr data::Table table{20, "CharInventory"};
  int32_t max_inventory = 0;
  int32_t sell_ItemType = 0;
  int32_t sell_ItemInfoID = 0;
  int64_t sell_ItemValue = 0;
  void fields(auto&& f) { FIELDS(max_inventory, sell_ItemType, sell_ItemInfoID, sell_ItemValue); }
};

// How much of a material character's experience counts.
struct CHARACTER_EXP_LIMIT {
  static constexpr data::Table table{12, "Char_Exp_Limit"};
  int32_t charGrade = 0;
  int32_t materialGrade = 0;
  int32_t expRate = 0;
  void fields(auto&& f) { FIELDS(charGrade, materialGrade, expRate); }
};

struct CHAR_HIDDEN_CARD_CHANGE_PRICE {
  static constexpr data::Table table{24, "char_skill_change_price"};
  int32_t priceItemType = 0;
  int64_t priceItemValue = 0;
  int32_t originItemType = 0;
  int64_t originItemValue = 0;
  void fields(auto&& f) { FIELDS(priceItemType, priceItemValue, originItemType, originItemValue); }
};

// abilityMaxValue holds a value for each grade; 0 and less is none.
struct CHARACTER_STATS {
  static constexpr data::Table table{52, "character_{0}_Stats"};
  int32_t abilityType = -1;
  int32_t abilityTypeValue = -1;
  std::array<int32_t, 11> abilityMaxValue{-1, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1};
  void fields(auto&& f) { FIELDS(abilityType, abilityTypeValue, abilityMaxValue); }
};

struct CHARACTER_ABILITY {
  static constexpr data::Table table{168, "character_{0}_Grade_{1}"};
  int32_t abilityType = -1;
  int32_t abilityTypeValue = 0;
  std::array<int32_t, 40> abilityValue{};
  void fields(auto&& f) { FIELDS(abilityType, abilityTypeValue, abilityValue); }
};

// One file of CHARACTER_ABILITY.
struct CHARACTER_ABILITY_INFO {
  std::vector<CHARACTER_ABILITY> ability;
};

struct CHARACTER_GRADE_ABILITY {
  std::array<CHARACTER_ABILITY_INFO, 11> abilityInfo;  // by grade
};

struct EMOTION_INFO {
  static constexpr data::Table table{100, "character_{0}_Emotion"};
  int32_t emotionType = 0;
  data::Text<64> soundName;
  data::Text<32> stringID;
  void fields(auto&& f) { FIELDS(emotionType, soundName, stringID); }
};

struct CHARACTER_EMOTION_INFO {
  std::array<EMOTION_INFO, 126> emotionInfos;  // by emotionType
};

// The skill that a character has in these grades, from charLevel on.
struct CHARACTER_SKILL_INFO {
  static constexpr data::Table table{180, "char_skill"};
  int32_t charID = 0;
  int32_t minCharGrade = 0;
  int32_t maxCharGrade = 0;
  int32_t charLevel = 0;
  int32_t skillID = 0;
  data::Text<64> atlasPath;
  data::Text<32> spriteName;
  data::Text<64> soundName;
  void fields(auto&& f) {
    FIELDS(charID, minCharGrade, maxCharGrade, charLevel, skillID, atlasPath, spriteName, soundName);
  }
};

struct CHARACTER_TAIL_EFFECT {
  static constexpr data::Table table{68, "Client/character_tail_effect"};
  int32_t gradeIdx = 0;
  data::Text<64> tailEffectName;
  void fields(auto&& f) { FIELDS(gradeIdx, tailEffectName); }
};

struct CharacterEyesInfo {
  static constexpr data::Table table{8, "Client/Character_Eyes"};
  data::Converted<int32_t, fromTenths> closeTime;
  data::Converted<int32_t, fromTenths> openTime;
  void fields(auto&& f) { FIELDS(closeTime, openTime); }
};

struct TITLE_ABILILTY_INFO {
  int32_t sysbuffID = 0;
  int32_t sysbuffValue = 0;
  int32_t abilityType = 0;
  int32_t abilityValue = 0;
  int32_t abilityCondition = 0;
  int32_t mapID = 0;
  void fields(auto&& f) {
    FIELDS(sysbuffID, sysbuffValue, abilityType, abilityValue, abilityCondition, mapID);
  }
};

struct CHARACTER_TITLE_INFO {
  int32_t itemInfoID = 0;
  int32_t grade = 0;
  int32_t level = 0;
  void fields(auto&& f) { FIELDS(itemInfoID, grade, level); }
};

// A title is earned by owning the characters listed.
struct CHARACTER_TITLE_DETAIL_INFO {
  static constexpr data::Table table{400, "char_title"};
  int32_t index = 0;
  int32_t displayOrder = 0;
  int32_t goodsID = 0;
  std::array<TITLE_ABILILTY_INFO, 3> titleAbilityInfo;
  data::Text<32> nameStrID;
  data::Text<32> descStrID;
  data::Text<128> backgroundResource;
  int32_t type = 0;
  std::array<CHARACTER_TITLE_INFO, 10> characterInfo;
  void fields(auto&& f) {
    FIELDS(index, displayOrder, goodsID, titleAbilityInfo, nameStrID, descStrID, backgroundResource, type,
           characterInfo);
  }
};
