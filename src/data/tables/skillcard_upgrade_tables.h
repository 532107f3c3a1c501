// What becomes of skill cards: enchantment, transcendence, transformation.
#pragma once

#include "data/tables/table.h"

// Declarations are enough for the tables below, because the constructor and destructor are defined
// where the rows are complete. Code that reads a row's fields must include the header with its
// records.
struct ITEM_SKILL_ENCHANT_MATERIAL;
struct ITEM_SKILL_ENCHANT_TICKET;
struct ListedIdRow;
struct SKILLCARD_TRANSCEND_ABILITY_STRING_INFO;
struct SKILLCARD_TRANSCEND_ABILITY_TABLE;
struct SKILLCARD_TRANSCEND_BUFF_INFO;
struct SKILLCARD_TRANSCEND_CHANGE_INFO;
struct SKILLCARD_TRANSCEND_CONST_INFO;
struct SKILLCARD_TRANSCEND_CONSUME_INFO;
struct SKILLCARD_TRANSCEND_FIRST_PROB_INFO;
struct SKILLCARD_TRANSCEND_FIXED_CONSUME_INFO;
struct SKILLCARD_TRANSCEND_PROB_INFO;
struct SKILLCARD_TRANSCEND_REQUIRE_EXP_INFO;
struct SKILLCARD_TRANSCEND_TICKET_INFO;
struct SKILL_ENCHANT_ABILITY;
struct SKILL_ENCHANT_ABLITIY_LIST;
struct SKILL_ENCHANT_INFO;
struct SKILL_ENCHANT_MATERIAL_GROUP;
struct SKILL_TRANSCEND_FRAME;
struct SKILL_TRANSFORM;
struct TRANSFORM_SKILL_MATERIAL_INFO;
struct TRANSFORM_SKILL_SCHEDULE_INFO;
struct TransformProbRow;

// Holds the tables of what can be done to a skill card, with lookups for the common questions. The
// tables are public, so callers may also walk them directly. A lookup for a single row gives null
// when none fits, so check the result before using it.
class SkillCardUpgradeTables {
 public:
  const SKILL_ENCHANT_ABILITY* GetSkillEnchantAbility(int32_t enchantID) const;
  const SKILL_ENCHANT_MATERIAL_GROUP* GetEnchantMaterialGroup(int32_t id) const;
  const ITEM_SKILL_ENCHANT_MATERIAL* GetSkillEnchantMaterial(int32_t id) const;
  // `id` is compared with the rows' probID.
  const SKILL_ENCHANT_ABLITIY_LIST* GetSkillEnchantAbilityList(int32_t id) const;
  const ITEM_SKILL_ENCHANT_TICKET* GetItemSkillEnchantTicket(int32_t id) const;

  // The highest level that the table does not mark as the last one.
  int32_t SKILLCARDT_TRANSCEND_MAX_LEVEL() const;
  // The first row of this type in the table's order; null if there is none.
  const SKILLCARD_TRANSCEND_ABILITY_TABLE* GetSkillCardTranscendAbilityByType(int32_t abilityType) const;
  // The row of this transcendence when one of its two abilities is `abilityId`.
  const SKILLCARD_TRANSCEND_ABILITY_TABLE* GetSkillCardTranscendAbilityTable(int32_t transcendId,
                                                                             int32_t abilityId) const;

  // `id` is that of the card.
  const SKILL_TRANSFORM* GetSkillTransform(int32_t id) const;
  // The schedules whose _limitTime still lies ahead. The clock is read at each call, so a list
  // kept for later can contain schedules that have ended since.
  std::vector<const TRANSFORM_SKILL_SCHEDULE_INFO*> GetCurrentTransformScheduleList() const;

  data::TableMap<SKILL_ENCHANT_ABILITY> _skillEnchantAbilityMap;
  data::TableRecord<SKILL_ENCHANT_INFO> _skillEnchantInfo;
  // By group, unlike the materials below, which go by their own id.
  data::TableMap<SKILL_ENCHANT_MATERIAL_GROUP> _skillEnchantMaterialGroup;
  data::TableMap<ITEM_SKILL_ENCHANT_MATERIAL> _skillEnchantMaterial;
  data::TableMap<SKILL_ENCHANT_ABLITIY_LIST> _skillEnchantAbilityList;  // by probID
  // By itemInfoID.
  data::TableMap<ITEM_SKILL_ENCHANT_TICKET> _itemSkillEnchantTicket;

  // SKILLCARDT_TRANSCEND_MAX_LEVEL goes through all these rows and skips those with isMaxLevel.
  data::TableList<SKILLCARD_TRANSCEND_REQUIRE_EXP_INFO> _skillCardTranscendRequireExpInfoList;
  data::TableList<SKILLCARD_TRANSCEND_CONSUME_INFO> _skillCardTranscendConsumeInfoList;
  data::TableList<SKILLCARD_TRANSCEND_FIXED_CONSUME_INFO> _skillCardTranscendFixedConsumeInfoList;
  // Searched both by type and by id. It is a list, so nothing here keeps either unique and the
  // order of the rows decides which one is found.
  data::TableList<SKILLCARD_TRANSCEND_ABILITY_TABLE> _skillCardTranscendAbilityInfoList;
  data::TableList<SKILLCARD_TRANSCEND_FIRST_PROB_INFO> _skillCardTranscendProbpInfoFirstList;
  data::TableList<SKILLCARD_TRANSCEND_PROB_INFO> _skillCardTranscendProbpInfoList;
  data::TableList<SKILLCARD_TRANSCEND_TICKET_INFO> _skillCardTranscendTicketInfoList;
  data::TableList<SKILLCARD_TRANSCEND_CHANGE_INFO> _skillCardTranscendChangeInfoList;
  data::TableList<SKILLCARD_TRANSCEND_ABILITY_STRING_INFO> _skillCardTranscendAbilityStringInfoList;
  data::TableRecord<SKILLCARD_TRANSCEND_CONST_INFO> _skillCardTranscendConstInfo;
  data::TableList<SKILLCARD_TRANSCEND_BUFF_INFO> _skillCardTranscendBuffInfoList;
  data::TableMap<SKILL_TRANSCEND_FRAME> _skillTranscendFrameDic;  // by card

  // The constructor names the table, since ListedIdRow is a row type that other tables of ids use
  // too.
  data::TableList<ListedIdRow> _listChangeSkill;
  data::TableMap<SKILL_TRANSFORM> _dicSkillTransform;  // by card
  // Schedules that have ended stay in here; GetCurrentTransformScheduleList leaves them out.
  data::TableList<TRANSFORM_SKILL_SCHEDULE_INFO> _listSkillTransformSchedule;
  data::TableFamily<TransformProbRow> _dicSkillTransformGaugeProb;
  // Cut down to its last row after reading, so index 0 holds the row that counts.
  data::TableRecord<TRANSFORM_SKILL_MATERIAL_INFO> _transformSkillMaterialInfo;  // may be empty

 protected:
  // Protected, as is the destructor: this class is meant as a base, and nobody can delete a
  // derived object through a pointer to it.
  SkillCardUpgradeTables();
  ~SkillCardUpgradeTables();
};
