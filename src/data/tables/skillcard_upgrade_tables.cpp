/*
 * Sets up the tables for enchanting, transcending and transforming skill cards and answers
 * questions about them. The constructor gives the maps their keys and trims the tables of which
 * one row counts; the lookups rely on that and change nothing. They return pointers to rows, or
 * null when no row fits. Only the list of open transformations also depends on the clock.
 */
#include "data/tables/skillcard_upgrade_tables.h"

#include "core/time_manager.h"
#include "data/records/rows_plain.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/tables/table_reading.h"

using data::by;
using data::firstWhere;

// Each map is told here which field of its row is the key. The fields differ: some tables go by
// id, others by group, probID or itemInfoID.
SkillCardUpgradeTables::SkillCardUpgradeTables()
    : _skillEnchantAbilityMap(by<&SKILL_ENCHANT_ABILITY::id>),
      _skillEnchantMaterialGroup(by<&SKILL_ENCHANT_MATERIAL_GROUP::group>),
      _skillEnchantMaterial(by<&ITEM_SKILL_ENCHANT_MATERIAL::id>),
      _skillEnchantAbilityList(by<&SKILL_ENCHANT_ABLITIY_LIST::probID>),
      _itemSkillEnchantTicket(by<&ITEM_SKILL_ENCHANT_TICKET::itemInfoID>),
      _skillTranscendFrameDic(by<&SKILL_TRANSCEND_FRAME::id>),
      _listChangeSkill("change_skill_list"),
      _dicSkillTransform(by<&SKILL_TRANSFORM::id>) {
  _skillCardTranscendConstInfo.keepFirst();
  // The last row counts. The others go, because screens ask for the first row to know whether there is any.
  _transformSkillMaterialInfo.afterReading([](std::vector<TRANSFORM_SKILL_MATERIAL_INFO>& rows) {
    // Rows "old" and "new" leave "new" at index 0. The check on the size keeps an empty table from
    // computing a position before its beginning.
    if (rows.size() > 1) rows.erase(rows.begin(), rows.end() - 1);
  });
}

// Defined here, where the row types are complete; the header only declares them.
SkillCardUpgradeTables::~SkillCardUpgradeTables() = default;

const SKILL_ENCHANT_ABILITY* SkillCardUpgradeTables::GetSkillEnchantAbility(int32_t enchantID) const {
  return _skillEnchantAbilityMap.find(enchantID);
}

const SKILL_ENCHANT_MATERIAL_GROUP* SkillCardUpgradeTables::GetEnchantMaterialGroup(int32_t id) const {
  return _skillEnchantMaterialGroup.find(id);
}

const ITEM_SKILL_ENCHANT_MATERIAL* SkillCardUpgradeTables::GetSkillEnchantMaterial(int32_t id) const {
  return _skillEnchantMaterial.find(id);
}

const SKILL_ENCHANT_ABLITIY_LIST* SkillCardUpgradeTables::GetSkillEnchantAbilityList(int32_t id) const {
  // The number is a probID, the key chosen in the constructor.
  return _skillEnchantAbilityList.find(id);
}

const ITEM_SKILL_ENCHANT_TICKET* SkillCardUpgradeTables::GetItemSkillEnchantTicket(int32_t id) const {
  return _itemSkillEnchantTicket.find(id);
}

int32_t SkillCardUpgradeTables::SKILLCARDT_TRANSCEND_MAX_LEVEL() const {
  // Stays 0 when the table is empty or marks every level as the last one. The rows may come in any
  // order.
  int32_t highest = 0;
  for (const auto& row : _skillCardTranscendRequireExpInfoList)
    if (!row.isMaxLevel) highest = std::max(highest, row.level);
  return highest;
}

const SKILLCARD_TRANSCEND_ABILITY_TABLE* SkillCardUpgradeTables::GetSkillCardTranscendAbilityByType(
    int32_t abilityType) const {
  // Several rows may share a type; the first in the table is taken.
  return firstWhere(_skillCardTranscendAbilityInfoList,
                    [&](const SKILLCARD_TRANSCEND_ABILITY_TABLE& row) { return row.type == abilityType; });
}

const SKILLCARD_TRANSCEND_ABILITY_TABLE* SkillCardUpgradeTables::GetSkillCardTranscendAbilityTable(
    int32_t transcendId, int32_t abilityId) const {
  const auto* row =
      firstWhere(_skillCardTranscendAbilityInfoList,
                 [&](const SKILLCARD_TRANSCEND_ABILITY_TABLE& row) { return row.id == transcendId; });
  // Null has two causes: no row has this id, or the row has neither ability. Only the first row
  // with the id is looked at, so a later one with the same id is not tried.
  return row && (row->ability1.type == abilityId || row->ability2.type == abilityId) ? row : nullptr;
}

const SKILL_TRANSFORM* SkillCardUpgradeTables::GetSkillTransform(int32_t id) const {
  return _dicSkillTransform.find(id);
}

std::vector<const TRANSFORM_SKILL_SCHEDULE_INFO*> SkillCardUpgradeTables::GetCurrentTransformScheduleList()
    const {
  // Read once, so that all schedules are compared with the same moment.
  const int64_t now = ::now();
  return data::allWhere(_listSkillTransformSchedule, [&](const TRANSFORM_SKILL_SCHEDULE_INFO& schedule) {
    // A schedule is over at the very moment of its limit, and one with a limit of -1 is never
    // listed.
    return now < schedule._limitTime;
  });
}
