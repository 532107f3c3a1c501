// Dice: the catalogue, what they do and reward, enchanting, dust and looks.
#pragma once

#include "data/records/codec.h"
#include "data/records/converted.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

struct ITEM_DICE {
  static constexpr data::Table table{556, "Item_Dice"};
  int32_t itemInfoID = 0;
  int32_t isVip = 0;
  int32_t displayOrder = 0;
  data::Date<64> openDate;
  int32_t abilityIndex = 0;
  int32_t rewardIndex = 0;
  int32_t rewardUnlockGrade = 0;
  int32_t rewardChargeTime = 0;
  int32_t effectIndex = 0;
  int32_t effectIndex_enchant = 0;
  data::Text<32> nameIndex;
  data::Text<64> explainIndex;
  data::Text<128> prefabName;
  data::Text<32> swingSoundName;
  data::Text<32> boundSoundName;
  data::Text<32> itemGetPlaceInfoID;
  data::Text<32> itemGetPlaceInfoDesc;
  int32_t holeGrade = 0;
  int32_t holeCount = 0;
  int32_t holeAbilityType = 0;
  int32_t holeAbilityValue = 0;
  int64_t holePrice_1 = 0;
  int64_t holePrice_2 = 0;
  int64_t holePrice_3 = 0;
  data::Text<64> web_desc_param;
  void fields(auto&& f) {
    FIELDS(itemInfoID, isVip, displayOrder, openDate, abilityIndex, rewardIndex, rewardUnlockGrade,
           rewardChargeTime, effectIndex, effectIndex_enchant, nameIndex, explainIndex, prefabName,
           swingSoundName, boundSoundName, itemGetPlaceInfoID, itemGetPlaceInfoDesc, holeGrade, holeCount,
           holeAbilityType, holeAbilityValue, holePrice_1, holePrice_2, holePrice_3, web_desc_param);
  }
};

// A value for each grade of the dice.
struct DICE_ABILITY {
  int32_t abilityType = 0;
  std::array<int32_t, 10> abilityValue{};
  void fields(auto&& f) { FIELDS(abilityType, abilityValue); }
};

struct DICE_ABILITY_INFO {
  static constexpr data::Table table{176, "Dice_Ability_{0}"};
  std::array<DICE_ABILITY, 4> abilityInfo;
  void fields(auto&& f) { FIELDS(abilityInfo); }
};

struct DICE_REWARD_INFO {
  static constexpr data::Table table{148, "Dice_Reward_{0}"};
  int32_t rate = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  data::Text<64> displayResource;
  void fields(auto&& f) { FIELDS(rate, rewardItemInfo, displayResource); }
};

struct DICE_ENCHANT_INFO {
  static constexpr data::Table table{12, "Dice_Enchant"};
  int32_t itemInfoID = 0;
  int32_t enchantValueMin = 0;
  int32_t enchantValueMax = 0;
  void fields(auto&& f) { FIELDS(itemInfoID, enchantValueMin, enchantValueMax); }
};

// The price in gold of each enchant step.
struct DICE_ENCHANT_GOLD {
  static constexpr data::Table table{84, "Dice_Enchant_Gold"};
  int32_t itemInfoID = 0;
  std::array<int64_t, 10> sell_value{};
  void fields(auto&& f) { FIELDS(itemInfoID, sell_value); }
};

// The price in dice dust of each enchant step.
struct DICE_ENCHANT_DICE_DUST {
  static constexpr data::Table table{88, "Dice_Enchant_Dice_Dust"};
  int32_t itemInfoID = 0;
  int32_t itemInfoID_Dust = 0;
  std::array<int64_t, 10> sell_value{};
  void fields(auto&& f) { FIELDS(itemInfoID, itemInfoID_Dust, sell_value); }
};

struct ITEM_DICE_DUST {
  static constexpr data::Table table{472, "Item_Dice_Dust"};
  int32_t itemInfoID = 0;
  int32_t resell_ItemType = 0;
  int64_t resell_value = 0;
  data::Text<32> nameIndex;
  data::Text<32> descIndex;
  data::Text<128> prefabName;
  int32_t displayOrder = 0;
  int32_t isVip = 0;
  data::Text<128> mail_DisplayResource;
  data::Text<32> mail_NameStringIndex;
  data::Text<32> nameStringIndex;
  data::Text<32> itemGetPlaceInfoID;
  data::Text<32> itemGetPlaceInfoDesc;
  void fields(auto&& f) {
    FIELDS(itemInfoID, resell_ItemType, resell_value, nameIndex, descIndex, prefabName, displayOrder, isVip,
           mail_DisplayResource, mail_NameStringIndex, nameStringIndex, itemGetPlaceInfoID,
           itemGetPlaceInfoDesc);
  }
};

// Draws a kind of dust by one probability table and its amount by another.
struct ITEM_DICE_DUST_TICKET {
  static constexpr data::Table table{208, "Item_Dice_Dust_Ticket"};
  int32_t itemInfoID = 0;
  int32_t grade = 0;
  int32_t probability_dust = 0;
  int32_t probability_value = 0;
  data::Text<128> mail_DisplayResource;
  data::Text<32> mail_NameStringIndex;
  data::Text<32> nameStringIndex;
  void fields(auto&& f) {
    FIELDS(itemInfoID, grade, probability_dust, probability_value, mail_DisplayResource, mail_NameStringIndex,
           nameStringIndex);
  }
};

struct DICE_DUST_VALUE_PROBABILITY {
  static constexpr data::Table table{8, "Dice_Dust_Value_Prob_{0}"};
  int32_t value = 0;
  int32_t rate = 0;
  void fields(auto&& f) { FIELDS(value, rate); }
};

struct DICE_EFFECT {
  static constexpr data::Table table{648, "Client/Dice_Effect"};
  int32_t itemInfoID = 0;
  int32_t animationCount = 0;
  data::Text<32> animationNamePrefix;
  data::Text<32> shadowAnimationNameSuffix;
  std::array<data::Text<32>, 6> tailEffectName;
  std::array<data::Text<32>, 6> bounceEffectName;
  std::array<data::Text<32>, 6> throwEffectName;
  void fields(auto&& f) {
    FIELDS(itemInfoID, animationCount, animationNamePrefix, shadowAnimationNameSuffix);
    for (int i = 0; i < 6; ++i) FIELDS(tailEffectName[i], bounceEffectName[i], throwEffectName[i]);
  }
};

struct DICE_PREFAB_DATA {
  static constexpr data::Table table{516, "Client/Dice_Prefabs"};
  int32_t itemID = 0;
  std::array<data::Text<128>, 3> prefabName;
  data::Text<128> shadowPrefabName;
  void fields(auto&& f) { FIELDS(itemID, prefabName, shadowPrefabName); }
};

struct DICE_LEVEL_REWARD_INFO {
  static constexpr data::Table table{260, "Dice_Level_Reward_Info"};
  int32_t level = 0;
  std::array<REWARD_ITEM_INFO, 3> reward;
  std::array<int32_t, 3> prob{};
  int32_t resetTermSecond = 0;
  void fields(auto&& f) { FIELDS(level, reward, prob, resetTermSecond); }
};

struct DICE_MICRO_CTRL_LIMIT_DATA {
  static constexpr data::Table table{12, "Micro_ctrl_exception"};
  int32_t skillType = 0;
  int32_t grade = 0;
  int32_t checkHologram = 0;
  void fields(auto&& f) { FIELDS(skillType, grade, checkHologram); }
};

struct DICE_ABILITY_GROUP {
  static constexpr data::Table table{516, "Dice_ability_group"};
  int32_t groupID = 0;
  data::IntList<512> abilityTypeList;
  void fields(auto&& f) { FIELDS(groupID, abilityTypeList); }
};
