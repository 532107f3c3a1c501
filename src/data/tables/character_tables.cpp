#include "data/tables/character_tables.h"

#include "core/time_window.h"
#include "data/records/rows_character.h"
#include "data/records/rows_character_upgrade.h"
#include "data/tables/table_reading.h"

using data::by;
using data::firstWhere;
using data::lastWhere;
using data::Repeated;

CharacterTables::CharacterTables()
    : _itemCharacterMap(by<&ITEM_CHARACTER::itemInfoID>, Repeated::keepsFirst),
      _itemCharacterTicketMap(by<&ITEM_CHARACTER_TICKET::itemInfoID>),
      _characterTitleInfoMap(by<&CHARACTER_TITLE_DETAIL_INFO::index>),
      _characterTailEffectMap(by<&CHARACTER_TAIL_EFFECT::gradeIdx>),
      _charTrsdAbilityMap(by<&CHAR_TRANSCEND_ABILITY_INFO::id>) {
  _characterdataInfo.keepFirst();
  _characterStatsMap.rememberMissing();
  _charRandomSmeltProb.rememberMissing();
}

CharacterTables::~CharacterTables() = default;

std::span<const CHARACTER_LEVEL_INFO> CharacterTables::GetCharacterLevelInfoList(int32_t itemInfoID) const {
  const ITEM_CHARACTER* character = _itemCharacterMap.find(itemInfoID);
  if (!character) return {};
  return _characterLevelMap.find(character->levelIndex);
}

const CHARACTER_LEVEL* CharacterTables::GetCharacterLevel(int32_t itemInfoID, int32_t grade,
                                                          int32_t level) const {
  const auto levels = GetCharacterLevelInfoList(itemInfoID);
  if (level < 1 || level > std::ssize(levels)) return nullptr;
  const auto& grades = levels[level - 1].levelInfo;
  return grade >= 0 && grade < std::ssize(grades) ? &grades[grade] : nullptr;
}

int32_t CharacterTables::GetCharacterMaxLevel(int32_t grade) const {
  return _charEnchantInfoList[grade].limitLevel;
}

namespace {

int32_t maxValue(const CHARACTER_STATS& stats, int32_t grade) {
  return grade >= 0 && grade < std::ssize(stats.abilityMaxValue) ? stats.abilityMaxValue[grade] : -1;
}

}  // namespace

int32_t CharacterTables::GetCharacterAbilityValue(int32_t type, int32_t grade, int64_t level,
                                                  int32_t itemInfoId) const {
  const auto* stats = firstWhere(_characterStatsMap.find(itemInfoId),
                                 [&](const CHARACTER_STATS& row) { return row.abilityType == type; });
  if (!stats || maxValue(*stats, grade) <= 0) return -1;
  return static_cast<int32_t>(
      GetCharacterAbilityValue(maxValue(*stats, grade), GetCharacterMaxLevel(grade), level));
}

double CharacterTables::GetCharacterAbilityValue(double maxValue, int32_t maxLevel, int64_t targetlevel) {
  if (!(maxValue > 0)) return -1;
  if (maxLevel == 0) return maxValue;
  const double base = maxValue * 0.4;
  return std::nearbyint(base + (maxValue - base) / maxLevel * static_cast<double>(targetlevel));
}

std::vector<const CHARACTER_STATS*> CharacterTables::GetCharacterAbilityList(int32_t itemInfoId,
                                                                             int32_t grade) const {
  return data::allWhere(_characterStatsMap.find(itemInfoId),
                        [&](const CHARACTER_STATS& stats) { return maxValue(stats, grade) > 0; });
}

const CHARACTER_EXP_LIMIT* CharacterTables::GetCharLimitExpInfo(int32_t enchantCharGrade) const {
  return firstWhere(_charExpLimitList,
                    [&](const CHARACTER_EXP_LIMIT& row) { return row.charGrade == enchantCharGrade; });
}

const EMOTION_INFO* CharacterTables::GetCharacterEmotionInfo(int32_t itemInfoId, int32_t emotionType) const {
  return lastWhere(_characterEmotionMap.find(itemInfoId),
                   [&](const EMOTION_INFO& emotion) { return emotion.emotionType == emotionType; });
}

int32_t CharacterTables::GetCharacterGroup(int32_t itemInfoID) const {
  for (size_t forms = _itemCharacterMap.size(); forms > 0; --forms) {  // a table may chain them in a ring
    const ITEM_CHARACTER* character = _itemCharacterMap.find(itemInfoID);
    if (!character || character->backwardID <= 0) break;
    itemInfoID = character->backwardID;
  }
  return itemInfoID;
}

const CHARACTER_TITLE_DETAIL_INFO* CharacterTables::GetCharacterTitleInfo(int32_t id) const {
  return _characterTitleInfoMap.find(id);
}

const CHARACTER_SKILL_INFO* CharacterTables::GetCharacterSkillInfo(int32_t id, int32_t grade) const {
  return firstWhere(_characterSkillInfoList, [&](const CHARACTER_SKILL_INFO& row) {
    return row.charID == id && (grade == -1 || (row.minCharGrade <= grade && grade <= row.maxCharGrade));
  });
}

const CHARACTER_SKILL_INFO* CharacterTables::GetCharacterSkillInfoBySkillId(int32_t skillId) const {
  return firstWhere(_characterSkillInfoList,
                    [&](const CHARACTER_SKILL_INFO& row) { return row.skillID == skillId; });
}

const CHARACTER_TAIL_EFFECT* CharacterTables::GetCharacterTailEffect(int32_t gradeIdx) const {
  return _characterTailEffectMap.find(gradeIdx);
}

const CREATE_SCENE_CHRACTER_INFO* CharacterTables::GetCreateSceneCharacter(int32_t select) const {
  return _createSceneCharacterList.at(select);
}

int32_t CharacterTables::GetCharacterEvolveItem(int32_t charId, int32_t grade) const {
  const auto* row = firstWhere(_lstCharacterEvolveItem, [&](const CHARACTER_EVOLVE_INFO& row) {
    return row.characterId == charId && row.currentGrade == grade;
  });
  return row ? row->evolveItemId : -1;
}

const CHAR_MAX_GRADE_RANDOM_SMELT_INFO* CharacterTables::GetCharMaxGradeRandomSmeltInfo(
    int32_t grade, int32_t isPlus) const {
  return firstWhere(_listCharMaxGradeRandomSmeltInfo, [&](const CHAR_MAX_GRADE_RANDOM_SMELT_INFO& row) {
    return row.maxGrade == grade && row.plusFlag == isPlus;
  });
}

const CHAR_PROBABILITY_EVENT_INFO* CharacterTables::GetRandomSmeltEventCharProb(int32_t id, int32_t grade,
                                                                                int64_t pivotTime) const {
  return firstWhere(_charEvolveEventInfo, [&](const CHAR_PROBABILITY_EVENT_INFO& row) {
    return row.characterID == id && row.grade == grade &&
           TimeWindow{row.startTime, row.endTime}.isOpen(TimeWindow::withoutEnd, pivotTime);
  });
}

std::span<const CHAR_PROBABILITY_INFO> CharacterTables::GetRandomSmeltCharProbList(int32_t probIndex) const {
  return _charRandomSmeltProb.find(probIndex);
}

std::string CharacterTables::GetRandomSmeltStringData(int32_t itemId) const {
  const int64_t now = ::now();
  const auto* row = firstWhere(_listRandomSmeltStringData, [&](const RandomSmeltStringData& row) {
    return row.itemId == itemId && now < row.endTime;
  });
  return row ? row->strKey.str() : "";
}

const CHAR_TRANSCEND_ABILITY_INFO* CharacterTables::GetCharTrsdAbilityInfo(int32_t id) const {
  return _charTrsdAbilityMap.find(id);
}

const CHAR_TRANSCEND_ABILITY_PROB* CharacterTables::GetCharTrsdAbilityIdList(int32_t id,
                                                                             int32_t grade) const {
  return firstWhere(_listCharTrsdAbilityProb, [&](const CHAR_TRANSCEND_ABILITY_PROB& row) {
    return row.id == id && row.grade == grade;
  });
}
