// Events for a time: stat buffs, drops, hot time, recommendations, jackpot, emoticons.
#pragma once

#include "data/records/codec.h"
#include "data/records/converted.h"
#include "data/records/define.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

struct EVENT_CHARACTER_STAT_BUFF_INFO {
  static constexpr data::Table table{384, "EventBuff_Character"};
  int32_t id = 0;
  int32_t grade = 0;
  int32_t charSpecialAbilityId = 0;
  data::ClockDate<64> start_time;
  data::ClockDate<64> end_time;
  int32_t stat_value = 0;
  int32_t charSkillActiveCoolTurn = 0;
  int32_t openAbilityType = 0;
  int32_t openAbilityValue = 0;
  int32_t openAbilityId = 0;
  data::Text<32> stat_string_key;
  data::Text<32> color_string_key;
  data::Text<64> atlas;
  data::Text<32> sprite;
  data::Text<64> sound;
  void fields(auto&& f) {
    FIELDS(id, grade, charSpecialAbilityId, start_time, end_time, stat_value, charSkillActiveCoolTurn,
           openAbilityType, openAbilityValue, openAbilityId, stat_string_key, color_string_key, atlas, sprite,
           sound);
  }
};

struct EVENT_CHAR_OPENABILITY {
  static constexpr data::Table table{8, "char_openAbility_{0}"};
  int32_t abilityType = 0;
  int32_t abilityValue = 0;
  void fields(auto&& f) { FIELDS(abilityType, abilityValue); }
};

struct EVENT_DICE_STAT_BUFF_INFO {
  static constexpr data::Table table{376, "EventBuff_Dice"};
  struct DICE_ABILITY {
    int32_t abilityType = 0;  // Define::ABILITY_TYPE
    int32_t abilityStat = 0;
    data::Text<32> statStringKey;
    void fields(auto&& f) { FIELDS(abilityType, abilityStat, statStringKey); }
  };
  int32_t id = 0;
  int32_t grade = 0;
  data::Text<64> start_time;
  data::Text<64> end_time;
  std::array<DICE_ABILITY, 2> eventDiceAbilities;
  int32_t gradeAbilityType = 0;  // Define::ABILITY_TYPE
  int32_t gradeAbilityValue = 0;
  data::Text<32> statStringKey3;
  std::array<DICE_ABILITY, 3> bonusDiceAbilities;
  void fields(auto&& f) {
    FIELDS(id, grade, start_time, end_time, eventDiceAbilities, gradeAbilityType, gradeAbilityValue,
           statStringKey3, bonusDiceAbilities);
  }
};

struct EVENT_GOODS_STAT_BUFF_INFO {
  static constexpr data::Table table{632, "EventBuff_Goods"};
  int32_t index = 0;
  data::Text<64> start_time;
  data::Text<64> end_time;
  data::Text<64> collect_end_time;
  int32_t grade = 0;
  int32_t activeRate = 0;
  int32_t activeValue = 0;
  int32_t activeCount = 0;
  int32_t collect_transcendProbID = 0;
  data::Text<256> script;
  data::Text<32> desc;
  data::Text<32> shortDesc;
  data::Text<32> stat_string_key_1;
  data::Text<32> stat_string_key_2;
  data::Text<32> color_string_key;
  void fields(auto&& f) {
    FIELDS(index, start_time, end_time, collect_end_time, grade, activeRate, activeValue, activeCount,
           collect_transcendProbID, script, desc, shortDesc, stat_string_key_1, stat_string_key_2,
           color_string_key);
  }
};

// Until endTime the card enchants by another probability.
struct EVENT_SKILL_ENCHANT_STAT_BUFF_INFO {
  static constexpr data::Table table{72, "EventBuff_skill_enchant"};
  int32_t ID = 0;
  data::ClockDate<64> endTime;
  int32_t enchantProbID = 0;
  void fields(auto&& f) { FIELDS(ID, endTime, enchantProbID); }
};

struct EVENT_SKILL_TRANSCEND_STAT_BUFF_INFO {
  static constexpr data::Table table{0, "EventBuff_skill_trsd"};
  int32_t type = 0;
  data::Converted<data::Text<128>, data::knownIntegers> skillIDList;
  data::ClockDate<64> endTime;
  std::vector<int32_t> skillTranscendIDList;
  static int32_t idCount();  // the length of skillTranscendIDList, which a setting tells
  void fields(auto&& f) {
    FIELDS(type, skillIDList, endTime);
    f.names("skillTranscendIDList").counted(skillTranscendIDList, idCount());
  }
};

struct EVENT_GET_SKILL_CARD_INFO {
  static constexpr data::Table table{72, "rand_skill_draw_{0}"};
  int32_t skillID = 0;
  int32_t prob = 0;
  data::Text<64> cardFrameResource;
  void fields(auto&& f) { FIELDS(skillID, prob, cardFrameResource); }
};

struct DROP_ITEM_INFO {
  int64_t itemValue = 0;
  int32_t prob = 0;
  int32_t grade = 0;
  void fields(auto&& f) { FIELDS(itemValue, prob, grade); }
};

// What drops in each tier of channels.
struct EVENT_DROP_ITEM_PROB_INFO {
  static constexpr data::Table table{156, "dropitem_event_prob"};
  int32_t dropItemID = 0;
  int32_t itemType = 0;
  int32_t iteminfoID = 0;
  data::Text<32> nameIndex;
  data::Text<32> messageIndex;
  DROP_ITEM_INFO dropItemInfoInRookie;
  DROP_ITEM_INFO dropItemInfoInPro;
  DROP_ITEM_INFO dropItemInfoInMaster;
  DROP_ITEM_INFO dropItemInfoInGrand;
  DROP_ITEM_INFO dropItemInfoInUniverse;
  void fields(auto&& f) {
    FIELDS(dropItemID, itemType, iteminfoID, nameIndex, messageIndex, dropItemInfoInRookie, dropItemInfoInPro,
           dropItemInfoInMaster, dropItemInfoInGrand, dropItemInfoInUniverse);
  }
};

struct DROP_REWARD_TABLE {
  static constexpr data::Table table{92, "dropreward_repeat", "dropreward_accrue"};
  int32_t id = 0;
  int64_t limit_value = 0;
  int32_t reward_itemtype = 0;
  int32_t reward_iteminfo = 0;
  int64_t reward_iteminfo_value = 0;
  data::Text<32> mail_nickname_index;
  data::Text<32> mail_message_index;
  void fields(auto&& f) {
    FIELDS(id, limit_value, reward_itemtype, reward_iteminfo, reward_iteminfo_value, mail_nickname_index,
           mail_message_index);
  }
};

struct DROP_REWARD_INFO {
  static constexpr data::Table table{224, "dropreward_info"};
  data::Text<32> item_name;
  data::Text<128> ui_display_resource;
  data::Text<64> period;
  void fields(auto&& f) { FIELDS(item_name, ui_display_resource, period); }
};

struct HOTTIME_SETTING {
  static constexpr data::Table table{76, "Hottime_Settings"};
  int32_t id = 0;
  int32_t startHour = 0;
  int32_t endHour = 0;
  data::ClockDate<32> startTime;
  data::ClockDate<32> endTime;

  // Whether startTime has come and `now` lies between the hours of its day. A window from 22 to 2 is open
  // until midnight only.
  bool IsInTime(int64_t now) const;

  void fields(auto&& f) { FIELDS(id, startHour, endHour, startTime, endTime); }
};

struct RECOMMEND_INFO {
  static constexpr data::Table table{92, "recommend_info"};
  int32_t limit_level = 0;
  int32_t recommend_limit_level = 0;
  int32_t recommendMax = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  void fields(auto&& f) { FIELDS(limit_level, recommend_limit_level, recommendMax, rewardItemInfo); }
};

struct RECOMMEND_ACHIEVE_INFO {
  static constexpr data::Table table{92, "recommend_reward_achieve"};
  int32_t index = 0;
  int32_t achieve_level = 0;
  int32_t achieve_limit_value = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  void fields(auto&& f) { FIELDS(index, achieve_level, achieve_limit_value, rewardItemInfo); }
};

struct OBSERVER_EMOTICON_INFO {
  static constexpr data::Table table{68, "Client/observer_emoticon"};
  int32_t position = 0;
  data::Text<32> title_index;
  data::Text<32> contents_index;
  void fields(auto&& f) { FIELDS(position, title_index, contents_index); }
};

struct INGAME_HUD_EMOTICON {
  static constexpr data::Table table{68, "Client/ingame_hud_emoticon"};
  int32_t id = 0;
  data::Text<32> image;
  data::Text<32> animation;
  void fields(auto&& f) { FIELDS(id, image, animation); }
};

struct JACKPOT_AMOUNT_INFO {
  static constexpr data::Table table{24, "Jackpot_amount"};
  int64_t _startValue = 0;
  int64_t _maxValue = 0;
  int32_t _maxGauge = 0;
  int32_t _accumRate = 0;
  void fields(auto&& f) { FIELDS(_startValue, _maxValue, _maxGauge, _accumRate); }
};

struct JACKPOT_OTHER_REWARD_INFO : REWARD_ITEM_INFO {
  static constexpr data::Table table{80, "Jackpot_winner_reward"};
};
