// The reward that a place in the guild raid has reached; null for none.
#pragma once

#include <cstdint>

struct GUILD_RAID_RANK_REWARD;

namespace guildlife {

const GUILD_RAID_RANK_REWARD* raidGuildTier(int32_t season, int64_t rank, int64_t point);
const GUILD_RAID_RANK_REWARD* raidPlayerTier(int32_t season, int64_t rank);

}  // namespace guildlife
