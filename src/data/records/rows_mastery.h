// Mastery of goods, skill cards, characters and dice.
#pragma once

#include "data/records/codec.h"
#include "data/records/converted.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

struct MASTERY_POINT_REWARD {
  int32_t masteryPoint = 0;
  REWARD_ITEM_INFO masteryRunRewardInfo;
  void fields(auto&& f) { FIELDS(masteryPoint, masteryRunRewardInfo); }
};

struct MASTERY_INFO {
  static constexpr data::Table table{696, "Mastery_Items"};
  int32_t _masteryType = 0;
  int32_t _masteryId = 0;
  data::Date<64> _openDate;
  int32_t _probId = 0;
  int32_t _itemType = 0;
  data::Text<32> _goodsName;
  data::Text<128> _imgResource;
  int32_t _buyFragmentItemType = 0;
  int32_t _buyFragmentItemValue = 0;
  REWARD_ITEM_INFO _rewardInfo;
  data::Text<128> _fragmentResource;
  data::Text<32> _fragmentName;
  data::Text<32> _fragmentDesc;
  std::array<MASTERY_POINT_REWARD, 2> masteryRunRewardInfos;
  int32_t abilityRewardPoint = 0;
  int32_t abilityReward = 0;
  void fields(auto&& f) {
    FIELDS(_masteryType, _masteryId, _openDate, _probId, _itemType, _goodsName, _imgResource,
           _buyFragmentItemType, _buyFragmentItemValue, _rewardInfo, _fragmentResource, _fragmentName,
           _fragmentDesc, masteryRunRewardInfos, abilityRewardPoint, abilityReward);
  }
};

struct MASTERY_PROB {
  static constexpr data::Table table{104, "Mastery_Goods_Prob"};
  int32_t _id = 0;
  std::array<int32_t, 25> _slot{};
  void fields(auto&& f) { FIELDS(_id, _slot); }
};

struct MASTERY_ABILITY_INFO {
  static constexpr data::Table table{92, "Mastery_Ability_Info"};
  int32_t id = 0;
  int32_t conditionType = 0;
  int32_t abilityValue1 = 0;
  int32_t abilityValue2 = 0;
  int32_t abilityValue3 = 0;
  int32_t activeRate = 0;
  int32_t activeCount = 0;
  data::Text<32> name;
  data::Text<32> desc;
  void fields(auto&& f) {
    FIELDS(id, conditionType, abilityValue1, abilityValue2, abilityValue3, activeRate, activeCount, name,
           desc);
  }
};

struct MASTERY_ABILITY_PROB {
  static constexpr data::Table table{12, "Mastery_Ability_Prob"};
  int32_t id = 0;
  int32_t abilityId = 0;
  int32_t prob = 0;
  void fields(auto&& f) { FIELDS(id, abilityId, prob); }
};

struct MASTERY_MASTER_FRAGMENT {
  static constexpr data::Table table{208, "Mastery_Master_Fragment"};
  int32_t itemType = 0;
  int32_t id = 0;
  int64_t value = 0;
  data::Text<128> fragmentResource;
  data::Text<32> fragmentName;
  data::Text<32> fragmentDesc;
  void fields(auto&& f) { FIELDS(itemType, id, value, fragmentResource, fragmentName, fragmentDesc); }
};

struct MASTERY_MISSION {
  int32_t _id = 0;
  int32_t _condition = 0;
  int32_t _abilityType = 0;
  int32_t _abilityValue = 0;
  int32_t _apply_max = 0;
  data::Text<32> _mission_title;
  data::Text<32> _mission_desc;
  int32_t _day = 0;
  void fields(auto&& f) {
    FIELDS(_id, _condition, _abilityType, _abilityValue, _apply_max, _mission_title, _mission_desc, _day);
  }
};

struct MASTERY_GOODS_MISSION : MASTERY_MISSION {
  static constexpr data::Table table{88, "Mastery_Goods_Mission"};
};

struct MASTERY_SKILLCARD_MISSION : MASTERY_MISSION {
  static constexpr data::Table table{88, "Mastery_SC_Mission"};
};

struct MASTERY_CHARACTER_MISSION : MASTERY_MISSION {
  static constexpr data::Table table{88, "Mastery_Char_Mission"};
};

struct MASTERY_DICE_MISSION : MASTERY_MISSION {
  static constexpr data::Table table{88, "Mastery_Dice_Mission"};
};

// How many rewards mastering gives.
struct MASTERY_GOODS_REWARD {
  static constexpr data::Table table{12, "Mastery_Goods_Reward"};
  int32_t _editionMin = 0;
  int32_t _editionMax = 0;
  int32_t _rewardCount = 0;
  void fields(auto&& f) { FIELDS(_editionMin, _editionMax, _rewardCount); }
};

struct MASTERY_SKILLCARD_TRANSCEND {
  static constexpr data::Table table{8, "Mastery_SC_Transcend"};
  int32_t transcendLevel = 0;
  int32_t count = 0;
  void fields(auto&& f) { FIELDS(transcendLevel, count); }
};

struct MASTERY_GOODS_TRANSCEND {
  static constexpr data::Table table{8, "Mastery_Goods_Transcend"};
  int32_t grade = 0;
  int32_t count = 0;
  void fields(auto&& f) { FIELDS(grade, count); }
};

struct MASTERY_CHARACTER_REWARD {
  static constexpr data::Table table{8, "Mastery_Char_Reward"};
  int32_t grade = 0;
  int32_t rewardCount = 0;
  void fields(auto&& f) { FIELDS(grade, rewardCount); }
};

struct MASTERY_CHARACTER_TRANSCEND {
  static constexpr data::Table table{8, "Mastery_Char_Transcend"};
  int32_t transcend = 0;
  int32_t rewardCount = 0;
  void fields(auto&& f) { FIELDS(transcend, rewardCount); }
};

struct MASTERY_DICE_REWARD {
  static constexpr data::Table table{8, "Mastery_Dice_Reward"};
  int32_t grade = 0;
  int32_t rewardCount = 0;
  void fields(auto&& f) { FIELDS(grade, rewardCount); }
};

struct MASTERY_DICE_HOLE {
  static constexpr data::Table table{8, "Mastery_Dice_Hole"};
  int32_t holeCount = 0;
  int32_t rewardCount = 0;
  void fields(auto&& f) { FIELDS(holeCount, rewardCount); }
};
