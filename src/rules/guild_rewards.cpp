#include "rules/guild_rewards.h"

#include "data/records/rows_guild.h"
#include "data/tables/data_manager.h"

const GUILD_COMMON_REWARD* guildCommonReward(Define::GUILD_COMMON_REWARD_INFO::Type deed) {
  return data::firstWhere(tables()._guildCommonRewardList,
                          [=](const GUILD_COMMON_REWARD& row) { return row.type == deed; });
}
