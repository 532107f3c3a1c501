// Functions of records and rows that need other tables.
#include "core/time_manager.h"
#include "data/records/box_gacha.h"
#include "data/records/mastery_records.h"
#include "data/records/membership_records.h"
#include "data/records/rows_event.h"
#include "data/records/rows_goods.h"
#include "data/records/rows_imprint.h"
#include "data/records/rows_map_tuning.h"
#include "data/records/rows_mastery.h"
#include "data/records/rows_membership.h"
#include "data/records/rows_rank.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "data/records/rows_theme_ability.h"
#include "data/records/stars_of_grade.h"
#include "data/records/theme_map_records.h"
#include "data/records/user_items.h"
#include "data/tables/data_manager.h"
#include "data/tables/price_tiers.h"

int ITEM_SKILLCARD::GetEnchantProbID() const {
  const auto* event = tables()._mapSkillEnchantStatBuffInfoMap.find(id);
  return event && now() < event->endTime ? event->enchantProbID : enchantProbId;
}

bool ITEM_SKILLCARD::IsHologram() const { return tables().GetSkillHologram(id, now()); }

bool ITEM_GOODS::IsHologram() const {
  return tables().GetGoodsEventStatBuff(itemInfoID, starsOfGrade(grade), now()) != nullptr;
}

bool USER_ITEM_CHARACTER::IsHologram() const {
  return tables().GetCharacterEventStat(iteminfo_char_ID, grade, now()) != nullptr;
}

bool USER_ITEM_DICE::IsHologram() const {
  return tables().GetDiceEventStat(iteminfo_dice_ID, ShownGrade(), now()) != nullptr;
}

bool USER_ITEM_SKILL::IsHologram() const { return tables().GetSkillHologram(iteminfo_skill_ID, now()); }

bool USER_ITEM_GOODS::IsHologram() const {
  const ITEM_GOODS* goods = tables()._itemGoodsMap.find(iteminfo_ID);
  return goods && goods->IsHologram();
}

const SKILLCARD_TRANSCEND_ABILITY_TABLE* SKILLCARD_TRANSCEND_ABILITY_TABLE::of(int32_t id) {
  return data::firstWhere(tables()._skillCardTranscendAbilityInfoList,
                          [id](const SKILLCARD_TRANSCEND_ABILITY_TABLE& row) { return row.id == id; });
}

std::string_view SKILLCARD_TRANSCEND_CONST_INFO::TranscendFrameSpriteName(int id) const {
  const SKILL_TRANSCEND_FRAME* frame = tables()._skillTranscendFrameDic.find(id);
  return frame ? frame->transcendFrame.view() : frameSpriteName.view();
}

int64_t IMPRINT_MATERIAL_INFO::GetAllAbilityValue(int level) const {
  const auto* step = data::firstWhere(tables().ImprintEnhanceInfos,
                                      [&](const IMPRINT_ENHANCE_INFO& row) { return row.level == level; });
  return step ? step->addAbilityValue : 0;
}

int32_t USER_MASTERY_INFO::GoodsSkillCardType() const {
  const MASTERY_INFO* mastery = tables().GetMasteryInfo(id);
  return mastery ? mastery->_itemType : -1;
}

bool USER_MASTERY_INFO::HasAbility() const {
  return rewardValue == nodeCount && tables().GetMasteryInfo(id) != nullptr;
}

const MASTERY_ABILITY_INFO* USER_MASTERY_INFO::AbilityInfo() const {
  return AbilityId() > 0 ? tables().GetMasteryAbilityInfo(AbilityId()) : nullptr;
}

const std::vector<MEMBERSHIP_BENEFITS>& USER_MEMBERSHIP_INFO::CurrentBenefitsList() const {
  return tables().GetMembershipBenefitsList(groupID, classType);
}

const MEMBERSHIP_BENEFITS* USER_MEMBERSHIP_INFO::GetBenefits(int32_t benefitsType) const {
  return tables().GetMembershipBenefits(groupID, benefitsType, classType);
}

int32_t USER_MEMBERSHIP_INFO::NextClassType() const {
  int32_t highest = 0;
  for (const MEMBERSHIP_INFO& row : tables()._dicMembershipInfos) {
    const auto needed = wholeDollarsOf(row.priceTier);
    if (needed && accumulatePoint >= *needed) highest = std::max(highest, row.classType);
  }
  return highest;
}

const ITEM_LANDMARK* ITEM_LANDMARK::firstOfType(int32_t type) {
  return data::firstWhere(tables().ItemLandmarks, [=](const ITEM_LANDMARK& row) { return row.type == type; });
}

int LADDER_RANK_REWARD_INFO_EXTENSION::GetSubGrade(const LADDER_RANK_REWARD_INFO& info) {
  const auto steps = tables().CurrentSeasonLadderPointRewardInfos(info.rewardSeason);
  const auto* step = data::firstWhere(steps, [&](const LADDER_POINT_REWARD& row) {
    return row.ladderGrade == GetGrade(info) && row.LP == GetLp(info);
  });
  return step ? step->ladderSubGrade : -1;
}

bool LADDER_RANK_REWARD_INFO_EXTENSION::IsRewardNormal(const LADDER_RANK_REWARD_INFO& info) {
  return std::ranges::any_of(tables()._dicListLadderPercentRewardInfo,
                             [&](const LADDER_RANK_REWARD_INFO& row) { return &row == &info; });
}

int32_t WESTERN_MARK_INFO::GetMarkType(int32_t season) const {
  const WESTERN_MARK_DATA* mark = tables().GetWesternMark(season, markId);
  return mark ? mark->type : 0;
}

int32_t USER_BOX_GACHA_INFO::TotalItemCount() const {
  return static_cast<int32_t>(tables().BoxGachaProbs.size());
}
