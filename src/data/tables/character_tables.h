// Characters: the catalogue, their levels, abilities, voices, titles and skills; evolution, random smelting
// and transcendence.
#pragma once

#include "data/tables/table.h"

struct CHARACTER_DATA_INFO;
struct CHARACTER_ENCHANT_INFO;
struct CHARACTER_EVOLVE_INFO;
struct CHARACTER_EXP_LIMIT;
struct CHARACTER_INVENTORY_INFO;
struct CHARACTER_LEVEL;
struct CHARACTER_LEVEL_INFO;
struct CHARACTER_SKILL_INFO;
struct CHARACTER_STATS;
struct CHARACTER_TAIL_EFFECT;
struct CHARACTER_TITLE_DETAIL_INFO;
struct CHAR_HIDDEN_CARD_CHANGE_PRICE;
struct CHAR_MAX_GRADE_RANDOM_SMELT_INFO;
struct CHAR_PROBABILITY_EVENT_INFO;
struct CHAR_PROBABILITY_INFO;
struct CHAR_TRANSCEND_ABILITY_INFO;
struct CHAR_TRANSCEND_ABILITY_PROB;
struct CHAR_TRANSCEND_INFO;
struct CHAR_TRANSCEND_TICKET;
struct CREATE_SCENE_CHRACTER_INFO;
struct CharacterEyesInfo;
struct EMOTION_INFO;
struct ITEM_CHARACTER;
struct ITEM_CHARACTER_TICKET;
struct RandomSmeltStringData;

class CharacterTables {
 public:
  // --- levels and abilities; grades count from 0, levels from 1
  const CHARACTER_LEVEL* GetCharacterLevel(int32_t itemInfoID, int32_t grade, int32_t level) const;
  std::span<const CHARACTER_LEVEL_INFO> GetCharacterLevelInfoList(int32_t itemInfoID) const;  // a row a level
  int32_t GetCharacterMaxLevel(int32_t grade) const;  // 0 for an unknown grade

  // -1 when the character has no such ability at this grade. `type` is a Define::ABILITY_TYPE.
  int32_t GetCharacterAbilityValue(int32_t type, int32_t grade, int64_t level, int32_t itemInfoId) const;
  // 40 % of the greatest value at level 0, all of it at the last level.
  static double GetCharacterAbilityValue(double maxValue, int32_t maxLevel, int64_t targetlevel);
  // The abilities that the character has at this grade.
  std::vector<const CHARACTER_STATS*> GetCharacterAbilityList(int32_t itemInfoId, int32_t grade) const;
  const CHARACTER_EXP_LIMIT* GetCharLimitExpInfo(int32_t enchantCharGrade) const;

  // --- what belongs to a character
  const EMOTION_INFO* GetCharacterEmotionInfo(int32_t itemInfoId, int32_t emotionType) const;
  int32_t GetCharacterGroup(int32_t itemInfoID) const;  // the first form of its evolution
  const CHARACTER_TITLE_DETAIL_INFO* GetCharacterTitleInfo(int32_t id) const;
  const CHARACTER_SKILL_INFO* GetCharacterSkillInfo(int32_t id, int32_t grade = -1) const;  // -1 is any
  const CHARACTER_SKILL_INFO* GetCharacterSkillInfoBySkillId(int32_t skillId) const;
  bool IsCharacterSkill(int32_t skillId) const { return GetCharacterSkillInfoBySkillId(skillId) != nullptr; }
  const CHARACTER_TAIL_EFFECT* GetCharacterTailEffect(int32_t gradeIdx) const;
  const CREATE_SCENE_CHRACTER_INFO* GetCreateSceneCharacter(int32_t select) const;  // a new user's choice

  // --- evolution, random smelting, transcendence
  int32_t GetCharacterEvolveItem(int32_t charId, int32_t grade) const;  // -1 for none
  const CHAR_MAX_GRADE_RANDOM_SMELT_INFO* GetCharMaxGradeRandomSmeltInfo(int32_t grade, int32_t isPlus) const;
  const CHAR_PROBABILITY_EVENT_INFO* GetRandomSmeltEventCharProb(int32_t id, int32_t grade,
                                                                 int64_t pivotTime) const;
  std::span<const CHAR_PROBABILITY_INFO> GetRandomSmeltCharProbList(int32_t probIndex) const;
  std::string GetRandomSmeltStringData(int32_t itemId) const;  // the text's key while its event lasts
  const CHAR_TRANSCEND_ABILITY_INFO* GetCharTrsdAbilityInfo(int32_t id) const;
  const CHAR_TRANSCEND_ABILITY_PROB* GetCharTrsdAbilityIdList(int32_t id, int32_t grade) const;

  data::TableMap<ITEM_CHARACTER> _itemCharacterMap;
  data::TableMap<ITEM_CHARACTER_TICKET> _itemCharacterTicketMap;
  data::TableRecord<CHARACTER_DATA_INFO> _characterdataInfo;
  data::TableList<CHARACTER_ENCHANT_INFO> _charEnchantInfoList;  // by grade
  // The steps by which the inventory grows.
  data::TableList<CHARACTER_INVENTORY_INFO> _characterInventoryInfoList;
  data::TableList<CREATE_SCENE_CHRACTER_INFO> _createSceneCharacterList;
  data::TableMap<CHARACTER_TITLE_DETAIL_INFO> _characterTitleInfoMap;
  data::TableList<CHARACTER_SKILL_INFO> _characterSkillInfoList;
  data::TableList<CharacterEyesInfo> _charEyesList;
  data::TableMap<CHARACTER_TAIL_EFFECT> _characterTailEffectMap;  // by gradeIdx
  data::TableRecord<CHAR_HIDDEN_CARD_CHANGE_PRICE> _charHiddenCardChangePrice;
  data::TableList<CHARACTER_EXP_LIMIT> _charExpLimitList;
  data::TableList<CHARACTER_EVOLVE_INFO> _lstCharacterEvolveItem;
  data::TableFamily<CHARACTER_LEVEL_INFO> _characterLevelMap;  // by levelIndex
  data::TableFamily<CHARACTER_STATS> _characterStatsMap;       // by character
  data::TableFamily<EMOTION_INFO> _characterEmotionMap;        // by character

  data::TableList<CHAR_PROBABILITY_EVENT_INFO> _charEvolveEventInfo;
  data::TableRecord<CHAR_TRANSCEND_INFO> _charTranscendInfo;
  data::TableList<CHAR_TRANSCEND_TICKET> _charTranscendTicketInfo;
  data::TableMap<CHAR_TRANSCEND_ABILITY_INFO> _charTrsdAbilityMap;
  data::TableList<CHAR_TRANSCEND_ABILITY_PROB> _listCharTrsdAbilityProb;
  data::TableList<CHAR_MAX_GRADE_RANDOM_SMELT_INFO> _listCharMaxGradeRandomSmeltInfo;
  data::TableList<RandomSmeltStringData> _listRandomSmeltStringData;
  data::TableFamily<CHAR_PROBABILITY_INFO> _charRandomSmeltProb;  // by probIndex

 protected:
  CharacterTables();
  ~CharacterTables();
};
