// What becomes of skill cards: transcendence, editions and transformation.
#pragma once

#include "data/records/codec.h"
#include "data/records/item_base.h"
#include "data/records/skill_script.h"
#include "data/records/table.h"

struct SKILLCARD_TRANSCEND_REQUIRE_EXP_INFO {
  // 4 + 4 + 1 = 9: a bool is one byte in the file, and nothing pads the row.
  static constexpr data::Table table{9, "skcd_trsd_req_exp"};
  int32_t level = 0;
  int32_t exp = 0;
  bool isMaxLevel = false;
  void fields(auto&& f) { FIELDS(level, exp, isMaxLevel); }
};

struct SKILLCARD_TRANSCEND_CONSUME_INFO {
  static constexpr data::Table table{28, "skcd_trsd_consume"};
  int32_t level = 0;
  int32_t season = 0;
  int32_t exp = 0;
  // The 16 bytes of an ITEM_BASE bring the 12 before it to 28.
  ITEM_BASE requestItemInfo;
  void fields(auto&& f) { FIELDS(level, season, exp, requestItemInfo); }
};

struct SKILLCARD_TRANSCEND_FIXED_CONSUME_INFO {
  static constexpr data::Table table{24, "skcd_trsd_fixed_consume"};
  int32_t id = 0;
  int32_t exp = 0;
  ITEM_BASE requestItemInfo;
  void fields(auto&& f) { FIELDS(id, exp, requestItemInfo); }
};

// Has no table of its own. SKILLCARD_TRANSCEND_ABILITY_TABLE holds two of these, 16 bytes each, so
// a field added here lengthens that row twice and moves rareGrade and the texts behind it.
struct SKILLCARD_TRANSCEND_ABILITY {
  int32_t type = 0;
  int32_t value1 = 0;
  int32_t value2 = 0;
  int32_t value3 = 0;
  void fields(auto&& f) { FIELDS(type, value1, value2, value3); }
};

struct SKILLCARD_TRANSCEND_ABILITY_TABLE {
  static constexpr data::Table table{152, "skcd_trsd_ability"};
  int32_t id = 0;
  int32_t type = 0;
  int32_t activeCondition = 0;
  int32_t activeRate = 0;
  int32_t prob = 0;
  SKILLCARD_TRANSCEND_ABILITY ability1;
  SKILLCARD_TRANSCEND_ABILITY ability2;
  int32_t rareGrade = 0;
  data::Text<32> name;
  data::Text<32> desc;
  data::Text<32> shortDesc;

  static const SKILLCARD_TRANSCEND_ABILITY_TABLE* of(int32_t id);  // none for an unknown one
  void fields(auto&& f) {
    FIELDS(id, type, activeCondition, activeRate, prob, ability1, ability2, rareGrade, name, desc, shortDesc);
  }
};

struct SKILLCARD_TRANSCEND_PROB_INFO {
  static constexpr data::Table table{136, "skcd_trsd_prob"};
  int32_t level = 0;
  int32_t type = 0;
  data::IntList<128> idList;
  // Only the derived SKILLCARD_TRANSCEND_FIRST_PROB_INFO reads this list and the two times below.
  // In a row of this table they keep their initial values, because fields() ends after 4 + 4 + 128
  // = 136 bytes.
  data::Converted<data::Text<128>, data::knownIntegers> eventIdList;
  data::Date<32> startTime;
  data::Date<32> endTime;
  void fields(auto&& f) { FIELDS(level, type, idList); }
};

// The odds of the first transcendence, which may have an event.
struct SKILLCARD_TRANSCEND_FIRST_PROB_INFO : SKILLCARD_TRANSCEND_PROB_INFO {
  // The 136 bytes of the base, 128 for the event's list and 2 * 32 for its times make 328.
  static constexpr data::Table table{328, "skcd_trsd_first_prob"};
  // Hides the fields() of the base, as the table above hides the base's table. Neither is virtual,
  // so code that holds this row as its base type walks the short layout and leaves out the event.
  void fields(auto&& f) { FIELDS(level, type, idList, eventIdList, startTime, endTime); }
};

struct SKILLCARD_TRANSCEND_TICKET_INFO {
  static constexpr data::Table table{180, "skcd_trsd_ticket"};
  int32_t id = 0;
  ITEM_BASE requestItemInfo;
  data::Text<128> mailDisplayResource;
  data::Text<32> mailNameStringIndex;
  void fields(auto&& f) { FIELDS(id, requestItemInfo, mailDisplayResource, mailNameStringIndex); }
};

struct SKILLCARD_TRANSCEND_CHANGE_INFO {
  static constexpr data::Table table{12, "skcd_trsd_change_info"};
  int32_t itemType = 0;
  int32_t itemInfoID = 0;
  // An int32_t, which gives a row of 12 bytes. An ITEM_BASE takes 16 and cannot stand in for these
  // three fields.
  int32_t itemValue = 0;
  void fields(auto&& f) { FIELDS(itemType, itemInfoID, itemValue); }
};

struct SKILLCARD_TRANSCEND_ABILITY_STRING_INFO {
  static constexpr data::Table table{36, "ability_list_string"};
  int32_t transcendType = 0;
  data::Text<32> abilityDesc;
  void fields(auto&& f) { FIELDS(transcendType, abilityDesc); }
};

struct SKILLCARD_TRANSCEND_BUFF_INFO {
  static constexpr data::Table table{136, "skcd_trsd_buff"};
  int32_t abilityType = 0;
  int32_t buffType = 0;
  data::Text<128> buffDesc;
  void fields(auto&& f) { FIELDS(abilityType, buffType, buffDesc); }
};

struct SKILLCARD_TRANSCEND_CONST_INFO {
  static constexpr data::Table table{264, "skcd_trsd_const"};
  data::Text<128> frameSpriteName;
  data::IntList<128> selectSkillCardSeasonList;
  int32_t selectSkillCardlevel = 0;
  int32_t changeGoldMaxCount = 0;
  // The view owns no characters, so copy them if they have to outlive their source.
  std::string_view TranscendFrameSpriteName(int id) const;
  void fields(auto&& f) {
    FIELDS(frameSpriteName, selectSkillCardSeasonList, selectSkillCardlevel, changeGoldMaxCount);
  }
};

struct SKILL_TRANSCEND_FRAME {
  static constexpr data::Table table{516, "Client/skill_transcend_frame"};
  int32_t id = 0;
  data::Text<512> transcendFrame;
  void fields(auto&& f) { FIELDS(id, transcendFrame); }
};

// "3;10". Without a second number both are 0.
std::pair<int32_t, int32_t> editionRange(std::string_view text);

struct SKILLCARD_EDITION_ITEM_INFO {
  int32_t equipFlag = 0;
  // Stored as 128 bytes of text and used as a pair of numbers. With the three int32_t one item
  // takes 140 bytes.
  data::Converted<data::Text<128>, editionRange> editions;
  int32_t grade = 0;
  int32_t value = 0;
  int minEdition() const { return editions->first; }
  int maxEdition() const { return editions->second; }
  // Both ends belong to the range: "3;10" admits 3 and 10 but not 2 or 11. A text that
  // editionRange could not use leaves 0 and 0, which admits edition 0 alone, and a reversed "10;3"
  // admits none.
  bool IsValidEdition(int edition) const { return minEdition() <= edition && edition <= maxEdition(); }
  bool IsSameItemInfo(const SKILLCARD_EDITION_ITEM_INFO& other) const;  // but for its value
  void fields(auto&& f) { FIELDS(equipFlag, editions, grade, value); }
};

// A collection of cards of an edition.
struct SKILLCARD_EDITION_INFO {
  static constexpr data::Table table{668, "skillcard_edition"};
  // The file has no column for it, so it is left out of FIELDS and of the 668 bytes.
  std::string index;  // made of the start and the number
  int32_t number = 0;
  data::Text<32> titleStringKey;
  data::Date<64> startTime = -1;
  data::Date<64> startEnd = -1;
  data::Text<32> rewardSeason;
  int32_t rewadEquipFlag = 0;
  int32_t editionGroup = 0;
  int32_t rewadEdition = 0;
  int32_t rewadGrade = 0;
  int32_t rewadValue = 0;
  data::Text<32> season;
  // Three items of 140 bytes follow the first 248: 248 + 420 = 668.
  std::array<SKILLCARD_EDITION_ITEM_INFO, 3> itemInfo;
  void fields(auto&& f) {
    FIELDS(number, titleStringKey, startTime, startEnd, rewardSeason, rewadEquipFlag, editionGroup,
           rewadEdition, rewadGrade, rewadValue, season, itemInfo);
    // madeIndex() uses number and startTime, so it has to run after FIELDS has filled them. A walk
    // that does not read skips this at compile time and leaves the row unchanged. Setting either
    // field later does not renew the index.
    if constexpr (data::reads<decltype(f)>) index = madeIndex();
  }

 private:
  std::string madeIndex() const;
};

struct SKILL_TRANSFORM {
  static constexpr data::Table table{872, "skillcard_transform"};
  int32_t id = 0;
  ScriptText<256> scriptListHologram;
  data::Text<32> hologramDesc;
  ScriptText<256> scriptListTransform;
  data::Text<32> transformDesc;
  data::Text<32> transformDescArg;
  RestrictionText<64> reinforceRestrictionListTransform;
  RestrictionText<64> useRestrictionListHologram;
  RestrictionText<64> useRestrictionListTransform;
  data::Text<32> transformSUTDesc;
  OptionText<32> listOption;
  int32_t onlyUseHologramTime = 0;
  void fields(auto&& f) {
    FIELDS(id, scriptListHologram, hologramDesc, scriptListTransform, transformDesc, transformDescArg,
           reinforceRestrictionListTransform, useRestrictionListHologram, useRestrictionListTransform,
           transformSUTDesc, listOption, onlyUseHologramTime);
  }
};

struct TRANSFORM_SKILL_SCHEDULE_INFO {
  static constexpr data::Table table{180, "tsf_skill_schedule"};
  int32_t _id = 0;
  // Dates are 64 bytes wide here and 32 in SKILLCARD_TRANSCEND_PROB_INFO. The width is part of the
  // layout: 5 * 4 + 2 * 64 + 32 = 180.
  data::Date<64> _limitTime;
  int32_t _itemID = 0;
  int32_t _rewardItemID = 0;
  data::Text<32> _lockStrKey;
  int32_t _baseProb = 0;
  data::Date<64> _eventTime;
  int32_t _eventProb = 0;
  void fields(auto&& f) {
    FIELDS(_id, _limitTime, _itemID, _rewardItemID, _lockStrKey, _baseProb, _eventTime, _eventProb);
  }
};

struct TRANSFORM_SKILL_MATERIAL_INFO {
  static constexpr data::Table table{176, "tsf_skill_material"};
  // The row has no id of its own and begins with the item itself: 16 + 128 + 32 = 176.
  ITEM_BASE _reqItem;
  data::Text<128> _iconResPath;
  data::Text<32> _mailNameIdex;
  void fields(auto&& f) { FIELDS(_reqItem, _iconResPath, _mailNameIdex); }
};
