// The tiers of rewards in the guild raid. Some are for a range of ranks, others for a number of points.
#pragma once

#include <cstdint>

struct GUILD_RAID_RANK_REWARD;

namespace guildlife {

bool isByPoints(const GUILD_RAID_RANK_REWARD& tier);
bool isIn(const GUILD_RAID_RANK_REWARD& tier, int64_t rank);  // never in one that is by points

// --- the tier whose medal is shown for that place; null for none
// Rankings pass the guild's points, a season's result its score.
const GUILD_RAID_RANK_REWARD* raidGuildTier(int32_t season, int64_t rank, int64_t pointOrScore);
const GUILD_RAID_RANK_REWARD* raidPlayerTier(int32_t season, int64_t rank);

}  // namespace guildlife
