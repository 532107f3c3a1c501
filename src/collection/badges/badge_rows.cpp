#include "collection/badges/badge_rows.h"

#include "data/tables/data_manager.h"
#include "text/string_manager.h"

const BADGE_INFO* badgeRow(int32_t id) {
  return data::firstWhere(tables()._badgeInfoList, [id](const BADGE_INFO& row) { return row.id == id; });
}

const BADGE_REWARD_INFO* badgeRewardRow(int32_t rewardIndex) {
  return data::firstWhere(tables()._badgeRewardInfoList, [rewardIndex](const BADGE_REWARD_INFO& row) {
    return row.reward_index == rewardIndex;
  });
}

std::string pictureOf(const BADGE_INFO& badge) {
  return StringManager::GetFullTextureName(UITEXTURE_PATH_TYPE::BADGE_ICON, badge.resource.view());
}
