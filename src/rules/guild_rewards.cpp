#include "rules/guild_rewards.h"

#include "app/guild_manager.h"
#include "core/time_manager.h"
#include "data/records/rows_guild.h"
#include "data/tables/data_manager.h"

const GUILD_COMMON_REWARD* guildCommonReward(Define::GUILD_COMMON_REWARD_INFO::Type deed) {
  return data::firstWhere(tables()._guildCommonRewardList,
                          [=](const GUILD_COMMON_REWARD& row) { return row.type == deed; });
}

bool hasCheckedInToday(const GuildUserInfo& member) { return member.stamp_time >= TimeManager::NowDayTime(); }

bool isStampRewardWaiting() {
  const auto& member = guild()._ownerInfo;
  return member && !hasCheckedInToday(*member) &&
         member->stamp_time >= TimeManager::NowDayTime() - TimeManager::DAY_SEC;
}
