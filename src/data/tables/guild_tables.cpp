#include "data/tables/guild_tables.h"

#include "data/records/rows_guild.h"
#include "data/records/rows_guild_activity.h"
#include "data/tables/table_reading.h"
#include "engine/log.h"

using data::firstWhere;

GuildTables::GuildTables() : _dicGuildSkinInfo(data::by<&GUILD_SKIN_INFO::id>) {
  _dicGuildSkinInfo.afterReading([this](std::vector<GUILD_SKIN_INFO>& skins) {
    if (skins.empty()) return;
    skinAbilities_.reload();
    for (const GUILD_SKIN_ABILITY_INFO& ability : skinAbilities_) {
      const auto skin = std::ranges::find(skins, ability.skinID, &GUILD_SKIN_INFO::id);
      if (skin != skins.end())
        skin->skinAbilityInfoList.push_back(ability);
      else
        engine::logError("[LoadGuildSkin] skin id [" + std::to_string(ability.skinID) + "] do not exist");
    }
  });
}

GuildTables::~GuildTables() = default;

int32_t GuildTables::GetGuildLevel(int64_t exp) const {
  int32_t reached = 1;
  for (const GUILD_LEVEL_SETTING_INFO& level : _guildLevelSettingList)
    if (level.exp <= exp) reached = level.level;
  return reached;
}

int32_t GuildTables::GetMaxGuildLevel() const {
  return _guildLevelSettingList[std::ssize(_guildLevelSettingList) - 1].level;
}

const GUILD_EMBLEM_BUFF_INFO* GuildTables::GetGuildEmblemBuffInfo(int32_t level, int32_t emblemID) const {
  const auto levels = _guildEmblemBuffMap.find(emblemID);
  return level >= 1 && level <= std::ssize(levels) ? &levels[level - 1] : nullptr;
}

int32_t GuildTables::GetGuildTeamPlayBonusPoint() const {
  return _guild_team_bonus_point->bonus_point_percent;
}

int32_t GuildTables::GetGuildSkinAbilityValue(int32_t skinId, int32_t abilityType) const {
  const GUILD_SKIN_INFO* skin = _dicGuildSkinInfo.find(skinId);
  int32_t sum = 0;
  if (skin)
    for (const GUILD_SKIN_ABILITY_INFO& ability : skin->skinAbilityInfoList)
      if (ability.abilityType == abilityType) sum += ability.abilityValue;
  return sum;
}

const RANK_REWARD_GUILD_INFO* GuildTables::GetRankRewardGuildInfo(int32_t id) const {
  return firstWhere(_rankRewardGuildInfoList,
                    [&](const RANK_REWARD_GUILD_INFO& row) { return row.id == id; });
}

void GuildTables::LoadRankRewardGuildInfo(int64_t thisWeekTime) {
  _rankRewardGuildInfoList.readFrom(
      {data::fileOfWeek("rankreward_guild", "rankreward_guild_{0}", thisWeekTime)});
}

const GUILD_DISPATCH_SCHEDULE* GuildTables::GetDispatchScheduleInfo(int32_t id) const {
  return firstWhere(_listGuildDispatchSchedule,
                    [&](const GUILD_DISPATCH_SCHEDULE& row) { return row.id == id; });
}

const GUILD_DISPATCH_COIN_INFO* GuildTables::GetGuildDispatchCoin(int32_t itemType, int32_t itemId) const {
  return firstWhere(_listGuildDispatchCoin, [&](const GUILD_DISPATCH_COIN_INFO& row) {
    return row.itemType == itemType && row.itemId == itemId;
  });
}

const GUILD_DISPATCH_REWARD* GuildTables::GetGuildDispatchReward(int32_t id) const {
  return firstWhere(_listGuildDispatchReward, [&](const GUILD_DISPATCH_REWARD& row) { return row.id == id; });
}

std::vector<const GUILD_WEEKDAY_MISSION*> GuildTables::GetGuildWeekDayMissionList(int32_t day) const {
  return data::allWhere(_listGuildWeekdayMission,
                        [&](const GUILD_WEEKDAY_MISSION& mission) { return mission.day == day; });
}
