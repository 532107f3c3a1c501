#include "data/tables/event_buff_tables.h"

#include "core/time_window.h"
#include "data/records/play_type_category.h"
#include "data/records/rows_character.h"
#include "data/records/rows_event.h"
#include "data/records/user_items.h"
#include "data/tables/data_manager.h"
#include "data/tables/table_reading.h"

using data::by;
using data::firstWhere;

EventBuffTables::EventBuffTables()
    : _mapDiceStatBuffInfoMap(
          [](const EVENT_DICE_STAT_BUFF_INFO& row) { return std::pair(row.id, row.grade); }),
      _mapGoodsStatBuffInfoMap(by<&EVENT_GOODS_STAT_BUFF_INFO::index>),
      _mapSkillTranscendStatBuffInfoMap(by<&EVENT_SKILL_TRANSCEND_STAT_BUFF_INFO::type>),
      _mapSkillEnchantStatBuffInfoMap(by<&EVENT_SKILL_ENCHANT_STAT_BUFF_INFO::ID>) {}

EventBuffTables::~EventBuffTables() = default;

const EVENT_CHARACTER_STAT_BUFF_INFO* EventBuffTables::GetCharacterEventStat(int32_t item_id, int32_t grade,
                                                                             int64_t current_time) const {
  const auto* buff = firstWhere(_lstCharacterStatBuffInfoMap, [&](const EVENT_CHARACTER_STAT_BUFF_INFO& row) {
    return row.id == item_id && row.grade == grade;
  });
  if (!buff) return nullptr;
  const TimeWindow event{buff->start_time, buff->end_time};
  return event.isOpen(TimeWindow::withoutEnd, current_time) ? buff : nullptr;
}

int32_t EventBuffTables::GetCharacterEventStatBuff(int32_t item_id, int32_t grade,
                                                   int64_t current_time) const {
  const auto* buff = GetCharacterEventStat(item_id, grade, current_time);
  return buff ? buff->stat_value : 0;
}

int64_t EventBuffTables::GetEventBuffCharacterStartTime(
    const CHARACTER_SKILL_INFO* characterSkillInfo) const {
  if (!characterSkillInfo) return 0;
  const auto* buff = firstWhere(_lstCharacterStatBuffInfoMap, [&](const EVENT_CHARACTER_STAT_BUFF_INFO& row) {
    return row.id == characterSkillInfo->charID && row.grade == characterSkillInfo->minCharGrade;
  });
  return buff ? *buff->start_time : 0;
}

int64_t EventBuffTables::GetEventBuffCharacterStartTime(int32_t skillId) const {
  return GetEventBuffCharacterStartTime(tables().GetCharacterSkillInfoBySkillId(skillId));
}

const EVENT_DICE_STAT_BUFF_INFO* EventBuffTables::GetDiceEventStat(int32_t item_id, int32_t grade,
                                                                   int64_t current_time) const {
  const auto* buff = _mapDiceStatBuffInfoMap.find({item_id, grade});
  if (!buff) return nullptr;
  const TimeWindow event{data::clockDate(buff->start_time), data::clockDate(buff->end_time)};
  return event.isOpen(TimeWindow::withoutEnd, current_time) ? buff : nullptr;
}

namespace {

int32_t statFor(int32_t abilityType, const EVENT_DICE_STAT_BUFF_INFO::DICE_ABILITY& ability) {
  const bool counts = ability.abilityType == abilityType ||
                      ability.abilityType == Define::ABILITY_TYPE::ABILITY_ALL_DICE_STAT;
  return counts ? ability.abilityStat : 0;
}

}  // namespace

int32_t EventBuffTables::GetDiceEventStatBuff(int32_t eAbilityType, int32_t item_id, int32_t grade,
                                              int64_t current_time) const {
  const auto* buff = GetDiceEventStat(item_id, grade, current_time);
  if (!buff) return 0;
  int32_t sum = 0;
  // The abilities of lower grades count too, even if their own events are over.
  for (int32_t g = grade; g >= 0; --g) {
    const auto* row = _mapDiceStatBuffInfoMap.find({item_id, g});
    if (row && row->gradeAbilityType == eAbilityType) sum += std::max(row->gradeAbilityValue, 0);
  }
  for (const auto& ability : buff->eventDiceAbilities) sum += statFor(eAbilityType, ability);
  return sum;
}

int32_t EventBuffTables::GetDiceEventStatBuff(int32_t eAbilityType, const USER_ITEM_DICE& userItemDice,
                                              int64_t current_time) const {
  const int32_t id = userItemDice.iteminfo_dice_ID;
  const int32_t grade = userItemDice.ShownGrade();
  const auto* buff = GetDiceEventStat(id, grade, current_time);
  if (!buff) return 0;
  int32_t sum = GetDiceEventStatBuff(eAbilityType, id, grade, current_time);
  for (size_t i = 0; i < buff->bonusDiceAbilities.size(); ++i)
    if (userItemDice.hole[i] != -1) sum += statFor(eAbilityType, buff->bonusDiceAbilities[i]);
  return sum;
}

const EVENT_GOODS_STAT_BUFF_INFO* EventBuffTables::GetGoodsEventStatBuff(int32_t item_id, int32_t star,
                                                                         int64_t current_time) const {
  const auto* buff = _mapGoodsStatBuffInfoMap.find(item_id);
  if (!buff || star < buff->grade) return nullptr;
  const TimeWindow event{data::clockDate(buff->start_time), data::clockDate(buff->end_time)};
  return event.isOpen(TimeWindow::withEnd, current_time) ? buff : nullptr;
}

EventBuffTables::Drop EventBuffTables::GetEventDropItem(int32_t itemID, int32_t playType) const {
  const auto* row = firstWhere(_eventDropItemProbInfoList, [&](const EVENT_DROP_ITEM_PROB_INFO& row) {
    return row.dropItemID == itemID;
  });
  const auto* category = PlayTypeCategory::of(playType);
  if (!row || !category || category->dropType == PlayTypeCategory::NoDrop) return {};
  const std::array tiers{&row->dropItemInfoInRookie, &row->dropItemInfoInPro, &row->dropItemInfoInMaster,
                         &row->dropItemInfoInGrand, &row->dropItemInfoInUniverse};
  return {row->itemType, row->iteminfoID, tiers[category->dropType - 1]};
}
