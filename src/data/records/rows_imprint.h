// Imprinting of goods and skill cards.
#pragma once

#include "data/records/codec.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

struct ImprintType {
  enum Type : int32_t { None, Goods, SkillCard };
};

struct IMPRINT_CONST_INFO {
  static constexpr data::Table table{52, "imprint_const"};
  int32_t type = 0;  // ImprintType
  int32_t seasons = 0;
  int32_t minGrade = 0;
  int32_t minEditionNum = 0;
  int32_t maxEditionNum = 0;
  int32_t reqType = 0;
  int32_t reqID = 0;
  int64_t reqValue = 0;
  int32_t recoveryType = 0;
  int32_t recoveryID = 0;
  int64_t recoveryValue = 0;
  void fields(auto&& f) {
    FIELDS(type, seasons, minGrade, minEditionNum, maxEditionNum, reqType, reqID, reqValue, recoveryType,
           recoveryID, recoveryValue);
  }
};

struct IMPRINT_ENHANCE_INFO {
  static constexpr data::Table table{32, "imprint_enhance"};
  int32_t level = 0;
  double activeRate = 0;
  int32_t addAbilityValue = 0;
  int32_t reqType = 0;
  int32_t reqID = 0;
  int64_t reqValue = 0;
  void fields(auto&& f) { FIELDS(level, activeRate, addAbilityValue, reqType, reqID, reqValue); }
};

struct IMPRINT_MATERIAL_INFO {
  static constexpr data::Table table{336, "imprint_material"};
  int32_t type = 0;
  int32_t id = 0;
  int32_t rare = 0;
  int32_t abilityType = 0;
  int32_t abilityTypeValue = 0;
  double abilityPerValue1to150 = 0;
  double abilityPerValue151to300 = 0;
  int32_t successProb = 0;
  int32_t subMaterialReturnCount = 0;
  int32_t subMaterialSellCount = 0;
  data::Text<32> mailTitle;
  data::Text<32> mailDesc;
  data::Text<32> name;
  data::Text<32> desc;
  data::Text<128> displayResource;
  data::Text<32> ingameDesc;
  int64_t GetReturnAssistanceCount(int level) const { return int64_t{level} * subMaterialReturnCount; }
  int64_t GetAllAbilityValue(int level) const;  // what enhancing to the level adds
  void fields(auto&& f) {
    FIELDS(type, id, rare, abilityType, abilityTypeValue, abilityPerValue1to150, abilityPerValue151to300,
           successProb, subMaterialReturnCount, subMaterialSellCount, mailTitle, mailDesc, name, desc,
           displayResource, ingameDesc);
  }
};

struct IMPRINT_TICKET_INFO {
  static constexpr data::Table table{344, "imprint_ticket"};
  int32_t itemType = 0;
  int32_t iteminfoID = 0;
  int64_t itemValue = 0;
  data::Text<32> mail_NameStringIndex;
  data::Text<32> nameStringIndex;
  std::array<int32_t, 10> probIndex{};
  data::Text<128> mail_DisplayResource;
  data::Text<32> gachabox_DisplayResource;
  data::Text<32> itemGetPlaceInfoID;
  data::Text<32> itemGetPlaceInfoDesc;
  void fields(auto&& f) {
    FIELDS(itemType, iteminfoID, itemValue, mail_NameStringIndex, nameStringIndex, probIndex,
           mail_DisplayResource, gachabox_DisplayResource, itemGetPlaceInfoID, itemGetPlaceInfoDesc);
  }
};

struct IMPRINT_ASSISTANCE_INFO {
  static constexpr data::Table table{212, "imprint_assistance"};
  int32_t rate = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  data::Text<128> displayResource;
  void fields(auto&& f) { FIELDS(rate, rewardItemInfo, displayResource); }
};

struct IMPRINT_RARE_INFO {
  static constexpr data::Table table{196, "imprint_rare"};
  int32_t rare = 0;
  data::Text<64> name;
  data::Text<128> spriteName;
  void fields(auto&& f) { FIELDS(rare, name, spriteName); }
};
