// What the tables know about badges and their rewards.
#pragma once

#include "data/records/rows_membership.h"

const BADGE_INFO* badgeRow(int32_t id);  // null for an unknown id
const BADGE_REWARD_INFO* badgeRewardRow(int32_t rewardIndex);
std::string pictureOf(const BADGE_INFO& badge);
