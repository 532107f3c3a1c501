// What rows answer with the help of other tables.
#include "data/records/rows_goods.h"
#include "data/records/rows_imprint.h"
#include "data/records/rows_rank.h"
#include "data/records/rows_skillcard.h"
#include "data/records/rows_skillcard_upgrade.h"
#include "engine/log.h"

int ITEM_SKILLCARD::GetEnchantProbID() const {
  engine::notBuilt("DataManager.GetSkillEnchantStatBuff");
  return enchantProbId;
}

bool ITEM_SKILLCARD::IsHologram() const {
  engine::notBuilt("DataManager.GetSkillHologram");
  return false;
}

bool ITEM_GOODS::IsHologram() const {
  engine::notBuilt("DataManager.GetGoodsEventStatBuff");
  return false;
}

std::string_view SKILLCARD_TRANSCEND_CONST_INFO::TranscendFrameSpriteName(int) const {
  engine::notBuilt("DataManager.GetSkillTranscendFrame");
  return frameSpriteName;
}

int64_t IMPRINT_MATERIAL_INFO::GetAllAbilityValue(int) const {
  engine::notBuilt("DataManager.ImprintEnhanceInfos");
  return 0;
}

int LADDER_RANK_REWARD_INFO_EXTENSION::GetSubGrade(const LADDER_RANK_REWARD_INFO&) {
  engine::notBuilt("DataManager.CurrentSeasonLadderPointRewardInfos");
  return -1;
}

bool LADDER_RANK_REWARD_INFO_EXTENSION::IsRewardNormal(const LADDER_RANK_REWARD_INFO&) {
  engine::notBuilt("DataManager._dicListLadderPercentRewardInfo");
  return false;
}
