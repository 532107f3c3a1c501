#include "rules/guild_rewards.h"

#include "app/guild_manager.h"
#include "core/time_manager.h"
#include "data/records/rows_guild.h"
#include "data/tables/data_manager.h"

const GUILD_COMMON_REWARD* guildCommonReward(Define::GUILD_COMMON_REWARD_INFO::Type deed) {
  return data::firstWhere(tables()._guildCommonRewardList,
                          [=](const GUILD_COMMON_REWARD& row) { return row.type == deed; });
}

bool isStampRewardWaiting() {
  const auto& member = guild()._ownerInfo;
  const int64_t today = TimeManager::NowDayTime();
  return member && member->stamp_time < today && member->stamp_time >= today - TimeManager::DAY_SEC;
}
