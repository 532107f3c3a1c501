#include "guild/life/raid_tiers.h"

#include "data/records/rank_rules.h"
#include "data/records/rows_guild_activity.h"
#include "data/tables/data_manager.h"

namespace guildlife {

using Tier = GUILD_RAID_RANK_REWARD;

bool isByPoints(const Tier& tier) { return tier.minRank < 1; }

bool isIn(const Tier& tier, int64_t rank) { return !isByPoints(tier) && holdsRank(tier, rank); }

// By points it is the first tier whose `rateValue` they don't exceed. The list of rewards marks another one:
// the first whose `rateValue` they reach.
const Tier* raidGuildTier(int32_t season, int64_t rank, int64_t pointOrScore) {
  const auto tiers = tables().GetGuildRaidGuildRankInfoList(season);
  for (const Tier* tier : tiers)
    if (isIn(*tier, rank)) return tier;
  for (const Tier* tier : tiers)
    if (isByPoints(*tier) && tier->rateValue >= pointOrScore) return tier;
  return nullptr;
}

const Tier* raidPlayerTier(int32_t season, int64_t rank) {
  for (const Tier* tier : tables().GetGuildRaidScoreRankInfoList(season))
    if (isIn(*tier, rank)) return tier;
  return nullptr;
}

}  // namespace guildlife
