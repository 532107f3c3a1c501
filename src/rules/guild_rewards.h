// What a member's deeds for the guild cost and bring: donating, the daily check-in, charging the emblems.
#pragma once

#include "data/records/define.h"

struct GUILD_COMMON_REWARD;
struct GuildUserInfo;

const GUILD_COMMON_REWARD* guildCommonReward(Define::GUILD_COMMON_REWARD_INFO::Type deed);  // null: no row
bool hasCheckedInToday(const GuildUserInfo& member);
bool isStampRewardWaiting();  // for yesterday's check-in; it is taken before the next one
