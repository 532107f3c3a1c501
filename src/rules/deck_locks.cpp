#include "rules/deck_locks.h"

#include "app/player_status.h"
#include "app/privileges.h"
#include "core/time_manager.h"
#include "data/records/rows_item.h"
#include "data/records/rows_mall.h"
#include "data/records/rows_skillcard.h"
#include "data/settings/global_so.h"
#include "data/tables/data_manager.h"
#include "data/tables/ui_define.h"
#include "rules/day_passes.h"

Refusal whyDeckIsLocked(int32_t deckIndex) {
  const VIP_INFO* opens = data::firstWhere(
      tables()._vipInfoList, [&](const VIP_INFO& row) { return row.skillcardDeckCount > deckIndex; });
  if (opens && util::vipGradeOrFirst() < opens->grade)
    return Refusal::toast("s_skill_preset_VIP", opens->grade);
  const auto& limits = util::LoadSo<GlobalSo>().SkillPresetRestrictions;
  const auto limit = std::ranges::find(limits, deckIndex, &GlobalSo::SlotLevel::slot);
  if (limit != limits.end() && global().GetMyLevel() <= limit->limitLevel)
    return Refusal::toast("level_limit_max", limit->limitLevel);
  return {};
}

bool util::IsOpenRaidDeckOpenVipGrade(int32_t deckIndex) {
  constexpr int32_t freeDecks = 3;
  return deckIndex < freeDecks ||
         vipGradeOrFirst() >= tables().GetUiDefineValue(UIDefine::TYPE::GUILD_RAID_PRESET_VIP_LEVEL);
}

bool util::IsSubscribeSkillCard() { return now() < privilegeInfo().subscribe_limitTime; }

bool util::IsSubscribeSkill(int64_t id, bool checkType, bool isLimitTime) {
  const USER_PRIVILEGE_INFO& bought = privilegeInfo();
  if (bought.subscribe_skillEquipID <= 0) return false;
  // In the very second of its end the subscription is over, but its card isn't free yet.
  if (isLimitTime && bought.subscribe_limitTime < now()) return false;
  if (id == bought.subscribe_skillEquipID) return true;
  const auto& rows = tables()._itemSkillCardMap;
  const ITEM_SKILLCARD *asked = rows.find(id), *chosen = rows.find(bought.subscribe_skillEquipID);
  return checkType && asked && chosen && asked->type == chosen->type;
}

bool util::canExtendSubscription() {
  const USER_PRIVILEGE_INFO& bought = privilegeInfo();
  const int64_t left = bought.subscribe_limitTime - now();
  return left > 0 && left <= extensionTime(bought.subscribe_iteminfoID);
}
