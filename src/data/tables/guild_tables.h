// Guilds: founding, attendance, levels, emblems, skins, their shop, dispatches, missions and weekly rewards.
#pragma once

#include "data/tables/table.h"

struct GUILD_COMMON_REWARD;
struct GUILD_CREATE_INFO;
struct GUILD_DISPATCH_BONUS;
struct GUILD_DISPATCH_COIN_INFO;
struct GUILD_DISPATCH_REWARD;
struct GUILD_DISPATCH_SCHEDULE;
struct GUILD_EMBLEM_BUFF_INFO;
struct GUILD_EMBLEM_INFO;
struct GUILD_LEVEL_SETTING_INFO;
struct GUILD_SHOP_BUFF_INDEX;
struct GUILD_SHOP_INFO_BUFF;
struct GUILD_SHOP_INFO_NORMAL;
struct GUILD_SKIN_ABILITY_INFO;
struct GUILD_SKIN_INFO;
struct GUILD_STAMP_INFO;
struct GUILD_STAMP_LEVEL_INFO;
struct GUILD_TEAM_PLAY_BONUS_POINT;
struct GUILD_WEEKDAY_MISSION;
struct RANK_INFO_GUILD;
struct RANK_REWARD_GUILD_INFO;

class GuildTables {
 public:
  int32_t GetGuildLevel(int64_t exp) const;
  int32_t GetMaxGuildLevel() const;  // 0 without any levels
  const GUILD_EMBLEM_BUFF_INFO* GetGuildEmblemBuffInfo(int32_t level, int32_t emblemID) const;
  int32_t GetGuildTeamPlayBonusPoint() const;                                   // in percent
  int32_t GetGuildSkinAbilityValue(int32_t skinId, int32_t abilityType) const;  // all of the skin together

  const RANK_REWARD_GUILD_INFO* GetRankRewardGuildInfo(int32_t id) const;
  // A week may have rewards of its own: `thisWeekTime` is its start, 0 for none.
  void LoadRankRewardGuildInfo(int64_t thisWeekTime);

  const GUILD_DISPATCH_SCHEDULE* GetDispatchScheduleInfo(int32_t id) const;
  const GUILD_DISPATCH_COIN_INFO* GetGuildDispatchCoin(int32_t itemType, int32_t itemId) const;
  const GUILD_DISPATCH_REWARD* GetGuildDispatchReward(int32_t id) const;
  std::vector<const GUILD_WEEKDAY_MISSION*> GetGuildWeekDayMissionList(int32_t day) const;

  data::TableRecord<GUILD_CREATE_INFO> _guildCreateInfo;
  data::TableList<GUILD_STAMP_INFO> _guildStampInfoList;
  data::TableList<GUILD_STAMP_LEVEL_INFO> _guildStampLevelInfoList;  // by guild level
  // The rows for ranks first, then those for scores, which have a rank_min of -1.
  data::TableList<RANK_REWARD_GUILD_INFO> _rankRewardGuildInfoList;
  data::TableList<GUILD_COMMON_REWARD> _guildCommonRewardList;
  data::TableList<GUILD_SHOP_INFO_BUFF> _guildShopInfoBuffList;
  data::TableFamily<GUILD_SHOP_BUFF_INDEX> _guildShopBuffIndexMap;  // by buffIndex
  data::TableList<GUILD_SHOP_INFO_NORMAL> _guildShopInfoNormalList;
  data::TableList<GUILD_LEVEL_SETTING_INFO> _guildLevelSettingList;
  data::TableList<GUILD_EMBLEM_INFO> _guildEmblemList;
  data::TableFamily<GUILD_EMBLEM_BUFF_INFO> _guildEmblemBuffMap;  // by emblem, a row a level
  data::TableRecord<GUILD_TEAM_PLAY_BONUS_POINT> _guild_team_bonus_point;
  data::TableRecord<RANK_INFO_GUILD> _rank_info_guild;
  data::TableMap<GUILD_SKIN_INFO> _dicGuildSkinInfo;

  data::TableList<GUILD_DISPATCH_SCHEDULE> _listGuildDispatchSchedule;
  data::TableList<GUILD_DISPATCH_COIN_INFO> _listGuildDispatchCoin;
  data::TableList<GUILD_DISPATCH_REWARD> _listGuildDispatchReward;
  data::TableList<GUILD_DISPATCH_BONUS> _listGuildDispatchBonus;
  data::TableList<GUILD_WEEKDAY_MISSION> _listGuildWeekdayMission;

 protected:
  GuildTables();
  ~GuildTables();

 private:
  data::TableList<GUILD_SKIN_ABILITY_INFO> skinAbilities_;
};
