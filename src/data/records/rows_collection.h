// Collections, books, crafting, research notes, and where items come from.
#pragma once

#include "data/records/codec.h"
#include "data/records/define.h"
#include "data/records/item_base.h"
#include "data/records/json_node.h"
#include "data/records/skill_script.h"
#include "data/records/table.h"

std::string limitIndex(int64_t startTime, const REWARD_ITEM_INFO& reward);

struct MAKE_ITEM_PARTS_INFO {
  int32_t itemType = 0;
  int32_t itemInfoID = 0;
  int64_t itemValue = 0;
  int32_t grade = 0;
  int32_t enchantValue = 0;
  int32_t decideFlag = 0;
  void fields(auto&& f) { FIELDS(itemType, itemInfoID, itemValue, grade, enchantValue, decideFlag); }
};

// A set: who collects its parts gets the reward.
struct COMPLETE_ITEM_INFO {
  static constexpr data::Table table{676, "completeItem_nolimit"};
  std::string index;
  int64_t startTime = -1;
  int64_t startEnd = -1;
  int32_t groupId = 0;
  int32_t limitCount = -1;
  int32_t isConsumed = 0;
  data::Text<32> nameIndex;
  data::Text<32> nameIndex2;
  data::Text<32> messageIndex;
  data::Text<128> displayResource;
  REWARD_ITEM_INFO rewardInfo;
  data::Text<32> season;
  std::array<MAKE_ITEM_PARTS_INFO, 10> partsInfo;
  void fields(auto&& f) {
    data::text<32>(f, "index", index);
    FIELDS(startTime, startEnd);
    sharedFields(f);
  }

 protected:
  void sharedFields(auto&& f) {
    FIELDS(groupId, limitCount, isConsumed, nameIndex, nameIndex2, messageIndex, displayResource, rewardInfo,
           season, partsInfo);
  }
};

// Sets that are open for a time. Their file has no index: it is made of the start and the reward.
struct COMPLETE_ITEM_LIMIT_INFO : COMPLETE_ITEM_INFO {
  static constexpr data::Table table{756, "completeItem_limit"};
  void fields(auto&& f) {
    data::date<64>(f, "startTime", startTime);
    data::date<64>(f, "startEnd", startEnd);
    sharedFields(f);
    if constexpr (data::reads<decltype(f)>) index = limitIndex(startTime, rewardInfo);
  }
};

struct COMPLETE_ITEM_LIMIT_SKILL_INFO : COMPLETE_ITEM_LIMIT_INFO {
  static constexpr data::Table table{756, "completeItem_limit_skill"};
  void fields(auto&& f) {
    COMPLETE_ITEM_LIMIT_INFO::fields(f);
    if constexpr (data::reads<decltype(f)>) index += "skill";
  }
};

struct COLLECT_ITEM_INFO {
  static constexpr data::Table table{364, "collectItems"};
  int32_t index = -1;
  data::Date<64> startTime = -1;
  data::Date<64> startEnd = -1;
  data::Text<32> titleKey;
  REWARD_ITEM_INFO rewardInfo;
  int32_t collectType = 0;
  int32_t itemId = 0;
  int32_t goodsLevel = 0;
  data::Text<32> conditionStringKey1;
  int32_t condition2 = 0;
  data::Text<32> conditionStringKey2;
  int32_t condition3 = 0;
  data::Text<32> conditionStringKey3;
  int32_t conditionStatus = 0;
  void fields(auto&& f) {
    FIELDS(index, startTime, startEnd, titleKey, rewardInfo, collectType, itemId, goodsLevel,
           conditionStringKey1, condition2, conditionStringKey2, condition3, conditionStringKey3,
           conditionStatus);
  }
};

struct MAKE_ITEM_INFO {
  static constexpr data::Table table{140, "makeItem_Info"};
  std::string index;
  int64_t startTime = 0;
  int64_t endTime = 0;
  int32_t limitCount = 0;
  int32_t isConsumed = 0;
  int32_t detailIndex = 0;  // of the file with its recipe
  REWARD_ITEM_INFO clearRewardInfo;
  void fields(auto&& f) {
    data::text<32>(f, "index", index);
    FIELDS(startTime, endTime, limitCount, isConsumed, detailIndex, clearRewardInfo);
  }
};

struct MAKE_ITEM_LIMIT_INFO : MAKE_ITEM_INFO {
  static constexpr data::Table table{220, "makeItem_Info_limit"};
  void fields(auto&& f) {
    data::date<64>(f, "startTime", startTime);
    data::date<64>(f, "endTime", endTime);
    FIELDS(limitCount, isConsumed, detailIndex, clearRewardInfo);
    if constexpr (data::reads<decltype(f)>) index = limitIndex(startTime, clearRewardInfo);
  }
};

struct MAKE_ITEM_DETAIL_INFO {
  static constexpr data::Table table{588, "makeItem_Detail_{0}"};
  int32_t index = 0;
  data::Text<32> nameIndex;
  data::Text<32> nameIndex2;
  data::Text<32> messageIndex;
  data::Text<128> displayResource;
  REWARD_ITEM_INFO rewardInfo;
  std::array<MAKE_ITEM_PARTS_INFO, 10> partsInfo;
  void fields(auto&& f) {
    FIELDS(index, nameIndex, nameIndex2, messageIndex, displayResource, rewardInfo, partsInfo);
  }
};

struct CharacterBookInfo {
  static constexpr data::Table table{144, "character_book"};
  int32_t iteminfo_id = 0;
  int32_t min_grade = 0;
  int32_t max_grade = 0;
  int32_t group = 0;
  data::Text<64> web_desc_param;
  data::Date<64> openTime;
  void fields(auto&& f) { FIELDS(iteminfo_id, min_grade, max_grade, group, web_desc_param, openTime); }
};

struct SkillCardBookInfo {
  static constexpr data::Table table{332, "skillcard_book"};
  int32_t equip_group = 0;
  int32_t min_level = 0;
  int32_t max_level = 0;
  data::Text<32> desc_index;
  data::Text<32> desc_link_index;
  data::IntList<64> lst_ban_id;
  data::Text<32> displaySeq;
  data::Text<32> season;
  data::Text<64> web_desc_param;
  data::Date<64> openTime;
  void fields(auto&& f) {
    FIELDS(equip_group, min_level, max_level, desc_index, desc_link_index, lst_ban_id, displaySeq, season,
           web_desc_param, openTime);
  }
};

struct GoodsBookInfo {
  static constexpr data::Table table{208, "goods_book"};
  int32_t type = 0;
  int32_t displayID = 0;
  int32_t min_grade = 0;
  int32_t max_grade = 0;
  data::IntList<64> lst_ban_id;
  data::Text<64> web_desc_param;
  data::Date<64> openTime;
  void fields(auto&& f) {
    FIELDS(type, displayID, min_grade, max_grade, lst_ban_id, web_desc_param, openTime);
  }
};

struct BookItemOpenSetting {
  static constexpr data::Table table{72, "book_item_open_setting"};
  int32_t itemType = 0;
  int32_t itemId = 0;
  data::Date<64> openTime;
  void fields(auto&& f) { FIELDS(itemType, itemId, openTime); }
};

struct ITEM_GET_PLACE_INFO {
  static constexpr data::Table table{168, "Client/item_get_place_info"};
  int32_t ID = 0;
  int32_t type = 0;
  data::Text<128> displayResource;
  data::Text<32> stringIndex;
  void fields(auto&& f) { FIELDS(ID, type, displayResource, stringIndex); }
};

// Where an item can be got: ITEM_GET_PLACE_INFO ids with commas between. The web service tells the same.
struct ITEM_GET_INFO {
  static constexpr data::Table table{72, "Client/item_get_info"};
  int32_t itemType = 0;
  int32_t itemInfoID = 0;
  std::string itemGetPlaceInfoID;
  std::string itemDesc;
  void ParseJson(data::JsonNode node);
  void fields(auto&& f) {
    FIELDS(itemType, itemInfoID);
    data::text<32>(f, "itemGetPlaceInfoID", itemGetPlaceInfoID);
    data::text<32>(f, "itemDesc", itemDesc);
  }
};

struct RESEARCH_NOTE {
  static constexpr data::Table table{880, "note_char", "note_dice", "note_goods", "note_skill", "note_guild"};
  int32_t m_note_type = 0;
  int32_t m_chapter_id = 0;
  int32_t m_idx = 0;
  REWARD_ITEM_INFO m_reward_item;
  int32_t m_apply_type = 0;
  data::IntList<128> m_apply_ids;
  int32_t m_apply_min = 0;
  int32_t m_apply_max = 0;
  int32_t m_abilityType = 0;
  int32_t m_abilityValue = 0;
  ScriptText<128> m_script;
  data::Text<32> m_title;
  data::Text<32> m_desc;
  data::Text<32> m_desc_arg;
  int32_t m_max_gauge = 0;
  int32_t m_probability = 0;
  data::Date<64> m_open_date;
  int32_t m_unlock_type = 0;  // Define::UNLOCK_TYPE
  data::IntList<128> m_listUnlockId;
  int32_t m_unlock_group_id = 0;
  int32_t m_unlock_grade = 0;
  data::Text<32> m_unlock_desc;
  REWARD_ITEM_INFO m_chapter_reward;
  REWARD_ITEM_INFO m_sell_capsule_reward;
  int32_t m_buy_capsule_item_type = 0;  // Define::ITEM_TYPE
  int64_t m_buy_capsule_item_value = 0;
  void fields(auto&& f) {
    FIELDS(m_note_type, m_chapter_id, m_idx, m_reward_item, m_apply_type, m_apply_ids, m_apply_min,
           m_apply_max, m_abilityType, m_abilityValue, m_script, m_title, m_desc, m_desc_arg, m_max_gauge,
           m_probability, m_open_date, m_unlock_type, m_listUnlockId, m_unlock_group_id, m_unlock_grade,
           m_unlock_desc, m_chapter_reward, m_sell_capsule_reward, m_buy_capsule_item_type,
           m_buy_capsule_item_value);
  }
};
