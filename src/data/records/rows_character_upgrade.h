// What becomes of characters: evolution, smelting and transcendence.
#pragma once

#include "data/records/codec.h"
#include "data/records/converted.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

struct CHAR_PROBABILITY_EVENT_INFO {
  static constexpr data::Table table{180, "char_random_smelt_event"};
  data::Date<64> startTime;
  data::Date<64> endTime;
  int32_t characterID = 0;
  int32_t grade = 0;
  int32_t probID = 0;
  int32_t resultMinGrade = 0;
  int32_t resultMaxGrade = 0;
  data::Text<32> desc;
  void fields(auto&& f) {
    FIELDS(startTime, endTime, characterID, grade, probID, resultMinGrade, resultMaxGrade, desc);
  }
};

// A rate for each grade that may result.
struct CHAR_PROBABILITY_INFO {
  static constexpr data::Table table{48, "Random_Smelt_Char_Prob_{0}"};
  int32_t itemInfoID = 0;
  std::array<int32_t, 11> rate{};
  void fields(auto&& f) { FIELDS(itemInfoID, rate); }
};

// The item with which a character of this grade evolves.
struct CHARACTER_EVOLVE_INFO {
  static constexpr data::Table table{12, "Character_evolve"};
  int32_t characterId = 0;
  int32_t currentGrade = 0;
  int32_t evolveItemId = 0;
  void fields(auto&& f) { FIELDS(characterId, currentGrade, evolveItemId); }
};

struct CHAR_TRANSCEND_INFO {
  static constexpr data::Table table{20, "char_trsd_const"};
  int32_t enableMinGrade = 0;
  int32_t firstTranscendType = 0;
  int32_t firstTranscendId = 0;
  int32_t firstTranscendValue = 0;
  int32_t firstTranscendValueDiscount = 0;
  void fields(auto&& f) {
    FIELDS(enableMinGrade, firstTranscendType, firstTranscendId, firstTranscendValue,
           firstTranscendValueDiscount);
  }
};

struct CHAR_TRANSCEND_TICKET {
  static constexpr data::Table table{244, "char_trsd_ticket"};
  REWARD_ITEM_INFO itemInfo;
  data::Text<128> mailDisplayResource;
  data::Text<32> mailNameStringIndex;
  int32_t additionalProbCount = 0;
  void fields(auto&& f) { FIELDS(itemInfo, mailDisplayResource, mailNameStringIndex, additionalProbCount); }
};

struct CHAR_TRANSCEND_ABILITY_INFO {
  static constexpr data::Table table{88, "char_trsd_ability"};
  int32_t id = 0;
  int32_t abilityId = 0;
  int32_t abilityValue1 = 0;
  int32_t abilityValue2 = 0;
  int32_t abilityValue3 = 0;
  int32_t rareState = 0;
  data::Text<32> name;
  data::Text<32> desc;
  void fields(auto&& f) {
    FIELDS(id, abilityId, abilityValue1, abilityValue2, abilityValue3, rareState, name, desc);
  }
};

struct CHAR_TRANSCEND_ABILITY_PROB {
  static constexpr data::Table table{268, "char_trsd_prob"};
  int32_t id = 0;
  int32_t grade = 0;
  data::IntList<128> abilities;
  data::IntList<128> additionalAbilities;
  void fields(auto&& f) {
    FIELDS(id, grade, abilities);
    data::skip<4>(f);
    FIELDS(additionalAbilities);
  }
};

struct CHAR_MAX_GRADE_RANDOM_SMELT_INFO {
  static constexpr data::Table table{24, "max_char_random_smelt"};
  int32_t maxGrade = 0;
  int32_t plusFlag = 0;
  int32_t randomSmeltprob = 0;
  int32_t smeltItemType = 0;
  int64_t smeltItemValue = 0;
  void fields(auto&& f) { FIELDS(maxGrade, plusFlag, randomSmeltprob, smeltItemType, smeltItemValue); }
};

struct RandomSmeltStringData {
  static constexpr data::Table table{100, "Client/item_event_string"};
  int32_t itemId = 0;
  data::Text<32> strKey;
  data::Date<64> endTime;
  void fields(auto&& f) { FIELDS(itemId, strKey, endTime); }
};
