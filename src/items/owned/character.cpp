#include "items/owned/character.h"

#include "app/game_global.h"
#include "app/holdings.h"
#include "core/mlog.h"
#include "core/time_manager.h"
#include "data/records/define.h"
#include "data/records/rows_event.h"
#include "data/records/rows_skillcard.h"
#include "data/tables/data_manager.h"
#include "engine/log.h"
#include "items/owned/mastery_manager.h"
#include "rules/character_level.h"
#include "text/format.h"

namespace {

constexpr auto reactiveSkillAbility = Define::ABILITY_TYPE::ABILITY_REACTIVE_CHAR_SKILL;  // is no stat
constexpr auto everyAbility = Define::ABILITY_TYPE::ABILITY_ALL_CHAR_STAT;
constexpr size_t mostStats = 7;

int64_t expOfLevel(int32_t itemInfoID, int32_t grade, int32_t level) {
  const CHARACTER_LEVEL* row = tables().GetCharacterLevel(itemInfoID, grade, level);
  return row ? row->exp : 0;
}

int32_t abilityWithEvent(int32_t type, int32_t charID, int32_t grade, int64_t exp) {
  const int32_t base =
      tables().GetCharacterAbilityValue(type, grade, Character::ExpToLevel(charID, grade, exp), charID);
  if (base < 1) return base;
  return base + tables().GetCharacterEventStatBuff(charID, grade, now());
}

std::vector<int32_t> titleBonuses(int32_t type, bool areIgnored) {
  std::vector<int32_t> bonuses;
  const int32_t titleID = global().EquipInfo.titleID;
  if (const auto* title = areIgnored || titleID < 1 ? nullptr : tables().GetCharacterTitleInfo(titleID))
    for (const TITLE_ABILILTY_INFO& entry : title->titleAbilityInfo)
      if (entry.abilityType == type || entry.abilityType == everyAbility)
        bonuses.push_back(entry.abilityValue);
  return bonuses;
}

std::vector<Character::Stat> shownStats(const Character::StatRows& list, int32_t grade, int32_t level,
                                        const EVENT_CHARACTER_STAT_BUFF_INFO* event, int32_t mastery) {
  std::vector<Character::Stat> shown;
  for (const CHARACTER_STATS* row : list) {
    if (row->abilityType == reactiveSkillAbility || grade < 0 || grade >= std::ssize(row->abilityMaxValue))
      continue;
    const auto value = static_cast<int32_t>(DataManager::GetCharacterAbilityValue(
        row->abilityMaxValue[grade], Character::MaxLevel(grade), level));
    if (value > 0 && shown.size() < mostStats)
      shown.push_back({row, value + (event ? event->stat_value : 0) + mastery, event, mastery});
  }
  return shown;
}

}  // namespace

std::shared_ptr<Character> Character::Create(const USER_ITEM_CHARACTER& characterData, bool isNew) {
  auto character = std::make_shared<Character>();
  character->userItemCharacter = characterData;
  character->isNew = isNew;
  character->limittime = characterData.limittime;
  character->characterInfo = tables()._itemCharacterMap.find(characterData.iteminfo_char_ID);
  if (!character->characterInfo && characterData.iteminfo_char_ID != -1)
    MLog::LogCritical("Character.Create failed ID :" + std::to_string(characterData.iteminfo_char_ID));
  return character;
}

const CHARACTER_LEVEL* Character::_levelInfo() const {
  const int32_t level = _level();
  const CHARACTER_LEVEL* row = tables().GetCharacterLevel(iteminfo_char_ID(), grade(), level);
  if (!row)
    engine::logError(text::format("CHARACTER_LEVEL get failed. {0}:{1}:{2}",
                                  characterInfo ? characterInfo->levelIndex : -1, level, grade()));
  return row;
}

CHARACTER_LEVEL Character::levelOrNothing() const {
  const CHARACTER_LEVEL* row = _levelInfo();
  return row ? *row : CHARACTER_LEVEL();
}

int64_t Character::_enchantPrice() const {
  return tables()._characterdataInfo->enchant_pricevalue * _enchantExp();
}
int32_t Character::_enchantPriceType() { return tables()._characterdataInfo->enchant_pricetype; }
int64_t Character::_evolvePrice() const { return tables()._charEnchantInfoList[grade()].smelt_ItemValue; }
int32_t Character::_evolvePriceType() const { return tables()._charEnchantInfoList[grade()].smelt_ItemType; }

int32_t Character::_skillEquipGroup() const {
  const ITEM_SKILLCARD* card = tables()._itemSkillCardMap.find(_skillID());
  return card ? card->equip_group : -1;
}

int32_t Character::GetCharacterSkillID(int32_t id, int32_t grade) {
  const CHARACTER_SKILL_INFO* skill = tables().GetCharacterSkillInfo(id, grade);
  return skill ? skill->skillID : -1;
}

bool Character::CanUseSkill(int32_t id, int32_t grade) {
  return tables().GetCharacterSkillInfo(id, grade) != nullptr;
}

const USER_MASTERY_INFO* Character::OwnerUserMasteryInfo() const {
  masteries().AllUpdateBuffTime();  // removes what has run out, because the readers don't look at the clock
  return masteries().GetMasteryByItemType(Define::MASTERY_TYPE::CHARACTER, iteminfo_char_ID());
}

const MASTERY_INFO* Character::MasteryInfo() const {
  return tables().GetMasteryInfoByType(Define::MASTERY_TYPE::CHARACTER, iteminfo_char_ID());
}

int32_t Character::MaxGrade() {
  const auto& grades = tables()._charEnchantInfoList;
  const auto closed = std::ranges::find(grades, 0, &CHARACTER_ENCHANT_INFO::active);
  return closed == grades.end() ? 0 : static_cast<int32_t>(closed - grades.begin());
}

int32_t Character::MaxLevel(int32_t grade) { return tables().GetCharacterMaxLevel(grade); }

int32_t Character::ExpToLevel(int32_t itemInfoID, int32_t grade, int64_t exp) {
  if (grade < 0) return 0;
  const int32_t level = characterLevel(itemInfoID, grade, exp);
  if (level == 0) engine::logError(text::format("character level is 0. id:{0}, exp:{1}", itemInfoID, exp));
  return level;
}

int64_t Character::LevelToExpMin(int32_t itemInfoID, int32_t grade, int32_t level) {
  return expOfLevel(itemInfoID, grade, std::min(level, MaxLevel(grade)));
}

int64_t Character::LevelToExpMax(int32_t itemInfoID, int32_t grade, int32_t level) {
  return level < MaxLevel(grade) ? expOfLevel(itemInfoID, grade, level + 1) - 1 : MaxExp(itemInfoID, grade);
}

int64_t Character::MaxExp(int32_t itemInfoID, int32_t grade) {
  return expOfLevel(itemInfoID, grade, MaxLevel(grade));
}

int32_t Character::GetAbility(int32_t index, int32_t charID, int32_t grade, int64_t exp,
                              bool ignoreCharacterTitleBuff) {
  const int32_t type = _arrCharacterAbility.at(index);
  const auto bonuses = titleBonuses(type, ignoreCharacterTitleBuff);
  return abilityWithEvent(type, charID, grade, exp) + (bonuses.empty() ? 0 : bonuses.front());
}

int32_t Character::GetAbilityByType(int32_t type, int32_t charID, int32_t grade, int64_t exp,
                                    bool ignoreCharacterTitleBuff) {
  const auto bonuses = titleBonuses(type, ignoreCharacterTitleBuff);
  return abilityWithEvent(type, charID, grade, exp) + (bonuses.empty() ? 0 : bonuses.back());
}

bool Character::GetStatInfo(int32_t charId, int32_t grade, int32_t level, StatRows& results) {
  if (tables()._characterStatsMap.find(charId).empty()) return false;
  for (const Stat& stat : stats(tables().GetCharacterAbilityList(charId, grade), grade, level, nullptr))
    results.push_back(stat.row);
  return true;
}

std::vector<Character::Stat> Character::stats(const StatRows& list, int32_t grade, int32_t level,
                                              const EVENT_CHARACTER_STAT_BUFF_INFO* event,
                                              const USER_MASTERY_EQUIP_INFO* mastery) {
  return shownStats(list, grade, level, event, mastery ? mastery->increaseInfo.TotalValue() : 0);
}

std::vector<Character::Stat> Character::stats(const StatRows& list, const USER_MASTERY_INFO* mastery) const {
  const auto* event = tables().GetCharacterEventStat(iteminfo_char_ID(), grade(), now());
  return shownStats(list, grade(), _level(), event,
                    mastery ? static_cast<int32_t>(mastery->TotalValue()) : 0);
}

const data::TableList<CHARACTER_INVENTORY_INFO>& Character::storageSteps() {
  return tables()._characterInventoryInfoList;
}
int32_t Character::storageSize() { return holdings().InventoryCount.max_character; }
