#include "match/core/card_mastery.h"

#include "data/records/rows_skillcard.h"
#include "data/records/user_equip.h"
#include "data/tables/data_manager.h"
#include "match/core/player.h"

std::optional<SkillCard::MasteryData> GetSkillCardMastery(const Player& player,
                                                          const USER_ITEM_SKILL& userItemSkill) {
  const auto& rows = tables()._itemSkillCardMap;
  const ITEM_SKILLCARD* asked = rows.find(userItemSkill.iteminfo_skill_ID);
  const USER_EQUIP_INFO& equip = player.EquipInfo();
  for (size_t i = 0; asked && i < equip.masterySkill.size(); ++i) {
    const ITEM_SKILLCARD* equipped = rows.find(equip.skillList.skillList[i].iteminfo_skill_ID);
    if (!equipped || equipped->type != asked->type) continue;
    const USER_MASTERY_EQUIP_INFO& mastery = equip.masterySkill[i];
    if (mastery.increaseInfo.masteryActiveRate <= 0) break;
    return SkillCard::MasteryData(mastery.increaseInfo, mastery.masteryAbilityId);
  }
  return {};
}
