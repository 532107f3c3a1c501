#include "data/tables/guild_raid_tables.h"

#include "data/records/rows_guild_activity.h"
#include "data/records/rows_map.h"
#include "data/tables/table_reading.h"

using data::by;

GuildRaidTables::GuildRaidTables()
    : _dicGuildRaidBossInfo(by<&GUILD_RAID_BOSS_INFO::id>),
      _dicGuildRaidBossPreset(by<&GUILD_RAID_BOSS_PRESET_INFO::id>),
      _dicGuildRaidBossAbility("guild_raid_boss_{0}"),
      _listGuildRaidGuildRankReward("guild_raid_grank_reward"),
      _listGuildRaidDamageRankReward("guild_raid_dmgrank_reward"),
      _dicGuildRaidBanItems(by<&GUILD_RAID_BAN_ITEMS::id>) {}

GuildRaidTables::~GuildRaidTables() = default;

const GUILD_RAID_BOSS_INFO* GuildRaidTables::GetGuildRaidBossInfo(int32_t bossId) const {
  return _dicGuildRaidBossInfo.find(bossId);
}

std::vector<const GUILD_RAID_BOSS_INFO*> GuildRaidTables::GetGuildRaidInfoList() const {
  return data::allWhere(_dicGuildRaidBossInfo, [](const GUILD_RAID_BOSS_INFO&) { return true; });
}

const GUILD_RAID_BOSS_PRESET_INFO* GuildRaidTables::GetGuildRaidBossPreset(int32_t presetId) const {
  return _dicGuildRaidBossPreset.find(presetId);
}

const MAP_ABILITY_INFO* GuildRaidTables::GetGuildRaidBossAbility(int32_t abilityId) const {
  const auto rows = _dicGuildRaidBossAbility.find(abilityId);
  return rows.empty() ? nullptr : &rows.front();
}

const REINFORCE_CONDITION_INFO* GuildRaidTables::GetGuildRaidBossReinforce(int32_t reinforceId) const {
  const auto rows = _dicGuildRaidBossReinforce.find(reinforceId);
  return rows.empty() ? nullptr : &rows.front();
}

namespace {

auto ofSeason(const data::TableList<GUILD_RAID_RANK_REWARD>& rewards, int32_t season) {
  return data::allWhere(rewards, [&](const GUILD_RAID_RANK_REWARD& row) { return row.season == season; });
}

}  // namespace

std::vector<const GUILD_RAID_RANK_REWARD*> GuildRaidTables::GetGuildRaidGuildRankInfoList(
    int32_t seasonId) const {
  const auto& rewards = _listGuildRaidGuildRankReward;
  auto rows = ofSeason(rewards, seasonId);
  if (rows.empty() && !rewards.empty())
    rows = ofSeason(rewards, std::ranges::max_element(rewards, {}, &GUILD_RAID_RANK_REWARD::season)->season);
  return rows;
}

std::vector<const GUILD_RAID_RANK_REWARD*> GuildRaidTables::GetGuildRaidScoreRankInfoList(
    int32_t seasonId) const {
  auto rows = ofSeason(_listGuildRaidDamageRankReward, seasonId);
  return rows.empty() ? ofSeason(_listGuildRaidDamageRankReward, 0) : rows;
}

std::pair<const GUILD_RAID_RANK_REWARD*, int32_t> GuildRaidTables::GetGuildRaidGuildRankRateInfo(
    int32_t seasonId, int64_t rate) const {
  const auto rows = ofSeason(_listGuildRaidGuildRankReward, seasonId);
  for (size_t i = 0; i < rows.size(); ++i)
    if (rows[i]->rateValue >= rate) return {rows[i], static_cast<int32_t>(i)};
  return {nullptr, -1};
}

bool GuildRaidTables::IsGuildRaidBanItem(int32_t banType, int32_t id) const {
  return std::ranges::any_of(_dicGuildRaidBanItems.find(banType),
                             [&](const GUILD_RAID_BAN_ITEMS& row) { return row.typeId == id; });
}
