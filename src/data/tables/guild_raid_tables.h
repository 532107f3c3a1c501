// Guild raids: their bosses, rewards, and what may not be brought along.
#pragma once

#include "data/tables/table.h"

struct GUILD_RAID_BAN_ITEMS;
struct GUILD_RAID_BOSS_INFO;
struct GUILD_RAID_BOSS_PRESET_INFO;
struct GUILD_RAID_CONFIG;
struct GUILD_RAID_RANK_REWARD;
struct MAP_ABILITY_INFO;
struct REINFORCE_CONDITION_INFO;

class GuildRaidTables {
 public:
  const GUILD_RAID_BOSS_INFO* GetGuildRaidBossInfo(int32_t bossId) const;
  std::vector<const GUILD_RAID_BOSS_INFO*> GetGuildRaidInfoList() const;
  const GUILD_RAID_BOSS_PRESET_INFO* GetGuildRaidBossPreset(int32_t presetId) const;
  const MAP_ABILITY_INFO* GetGuildRaidBossAbility(int32_t abilityId) const;
  const REINFORCE_CONDITION_INFO* GetGuildRaidBossReinforce(int32_t reinforceId) const;

  // A season without rows of its own pays what the latest one pays.
  std::vector<const GUILD_RAID_RANK_REWARD*> GetGuildRaidGuildRankInfoList(int32_t seasonId) const;
  // A season without rows of its own pays what season 0 pays.
  std::vector<const GUILD_RAID_RANK_REWARD*> GetGuildRaidScoreRankInfoList(int32_t seasonId) const;
  // The first row of this very season that reaches to `rate`, and its place among the season's rows; none and
  // -1 when no row does.
  std::pair<const GUILD_RAID_RANK_REWARD*, int32_t> GetGuildRaidGuildRankRateInfo(int32_t seasonId,
                                                                                  int64_t rate) const;

  bool IsGuildRaidBanItem(int32_t banType, int32_t id) const;  // a Define::GUILD_RAID_BAN_ITEM_TYPE

  data::TableRecord<GUILD_RAID_CONFIG> GuildRaidConfig;
  data::TableMap<GUILD_RAID_BOSS_INFO> _dicGuildRaidBossInfo;
  data::TableMap<GUILD_RAID_BOSS_PRESET_INFO> _dicGuildRaidBossPreset;
  data::TableFamily<MAP_ABILITY_INFO> _dicGuildRaidBossAbility;
  data::TableFamily<REINFORCE_CONDITION_INFO> _dicGuildRaidBossReinforce;
  data::TableList<GUILD_RAID_RANK_REWARD> _listGuildRaidGuildRankReward;
  data::TableList<GUILD_RAID_RANK_REWARD> _listGuildRaidDamageRankReward;
  data::TableGroups<GUILD_RAID_BAN_ITEMS> _dicGuildRaidBanItems;  // by ban type

 protected:
  GuildRaidTables();
  ~GuildRaidTables();
};
