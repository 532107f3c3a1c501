// Guilds: founding, attendance, shop, levels, emblems, skins, team play and rank rewards.
#pragma once

#include "data/records/codec.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

// What it takes to found a guild. rewardItemInfo is the price of a new name.
struct GUILD_CREATE_INFO {
  static constexpr data::Table table{100, "guildinfo"};
  int32_t limituserlevel = 0;
  int32_t usercountMax = 0;
  int32_t itemType = 0;
  int64_t iteminfo_value = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  void fields(auto&& f) { FIELDS(limituserlevel, usercountMax, itemType, iteminfo_value, rewardItemInfo); }
};

struct GUILD_STAMP_INFO {
  static constexpr data::Table table{84, "guildstamp"};
  int32_t memberCount = 0;
  REWARD_ITEM_INFO rewardItemInfo;
  void fields(auto&& f) { FIELDS(memberCount, rewardItemInfo); }
};

struct GUILD_STAMP_LEVEL_INFO {
  static constexpr data::Table table{84, "guildstamp_level"};
  int32_t level = 0;
  REWARD_ITEM_INFO rewardItem;
  void fields(auto&& f) { FIELDS(level, rewardItem); }
};

struct GUILD_COMMON_REWARD {
  static constexpr data::Table table{124, "guild_common_reward"};
  int32_t type = 0;
  int64_t exp = 0;
  int64_t guildPoint = 0;
  int64_t emblemChargePoint = 0;
  int32_t donate_ItemType = 0;
  int32_t donate_ItemID = 0;
  int64_t donate_ItemValue = 0;
  REWARD_ITEM_INFO rewardItem;
  void fields(auto&& f) {
    FIELDS(type, exp, guildPoint, emblemChargePoint, donate_ItemType, donate_ItemID, donate_ItemValue,
           rewardItem);
  }
};

struct GUILD_SHOP_INFO_BUFF {
  static constexpr data::Table table{224, "guild_shop_info_buff"};
  int32_t id = 0;
  int32_t useItemType = 0;
  int32_t useItemID = 0;
  int64_t useItemValue = 0;
  int32_t useCount = 0;
  int32_t buffIndex = 0;
  int32_t displayOrder = 0;
  data::Text<32> nameStringIndex;
  data::Text<32> descStringIndex;
  data::Text<128> displayResource;
  void fields(auto&& f) {
    FIELDS(id, useItemType, useItemID, useItemValue, useCount, buffIndex, displayOrder, nameStringIndex,
           descStringIndex, displayResource);
  }
};

struct GUILD_SHOP_BUFF_INDEX {
  static constexpr data::Table table{24, "buff_index_{0}"};
  int32_t level = 0;
  int32_t sys_Buff_ID = 0;
  int32_t sys_Value = 0;
  int32_t ability_Type = 0;
  int32_t ability_Value = 0;
  int32_t ability_Condition = 0;
  void fields(auto&& f) {
    FIELDS(level, sys_Buff_ID, sys_Value, ability_Type, ability_Value, ability_Condition);
  }
};

struct GUILD_SHOP_INFO_NORMAL {
  static constexpr data::Table table{172, "guild_shop_info_normal"};
  int32_t id = 0;
  int32_t useItemType = 0;
  int32_t useItemID = 0;
  int64_t useItemValue = 0;
  int32_t openLevel = 0;
  int32_t displayOrder = 0;
  REWARD_ITEM_INFO rewardItem;
  data::Text<32> start_time;
  data::Text<32> end_time;
  void fields(auto&& f) {
    FIELDS(id, useItemType, useItemID, useItemValue, openLevel, displayOrder, rewardItem, start_time,
           end_time);
  }
};

struct GUILD_LEVEL_ICON {
  data::Text<128> icon_Resource;
  data::Text<32> level_String;
  void fields(auto&& f) { FIELDS(icon_Resource, level_String); }
};

struct GUILD_LEVEL_SETTING_INFO {
  static constexpr data::Table table{1612, "guild_level_setting"};
  int32_t level = 0;
  int64_t exp = 0;
  std::array<GUILD_LEVEL_ICON, 10> guildLevelIcon;
  void fields(auto&& f) { FIELDS(level, exp, guildLevelIcon); }
};

struct GUILD_EMBLEM_INFO {
  static constexpr data::Table table{212, "guild_emblem"};
  int32_t emblemID = 0;
  data::Text<32> nameStringIndex;
  data::Text<32> descStringIndex;
  data::Text<128> iconResource;
  int64_t activePoint = 0;
  int64_t activeTime = 0;
  void fields(auto&& f) {
    FIELDS(emblemID, nameStringIndex, descStringIndex, iconResource, activePoint, activeTime);
  }
};

struct GUILD_EMBLEM_BUFF_INFO {
  static constexpr data::Table table{56, "guild_emblem_{0}_buff"};
  int32_t level = 0;
  int32_t sysbuffID = 0;
  int32_t sysbuffValue = 0;
  int32_t abilityType = 0;
  int32_t abilityValue = 0;
  int32_t abilityCondition = 0;
  data::Text<32> buffNameIndex;
  void fields(auto&& f) {
    FIELDS(level, sysbuffID, sysbuffValue, abilityType, abilityValue, abilityCondition, buffNameIndex);
  }
};

// The bonus for playing in a team with guild members.
struct GUILD_TEAM_PLAY_BONUS_POINT {
  static constexpr data::Table table{4, "guild_team_point"};
  int32_t bonus_point_percent = 0;
  void fields(auto&& f) { FIELDS(bonus_point_percent); }
};

struct RANK_INFO_GUILD {
  static constexpr data::Table table{96, "rankInfo_guild"};
  int32_t weekCycle = 0;
  int32_t startWeeak = 0;
  int32_t startHour = 0;
  int32_t playHour = 0;
  int32_t rewardHour = 0;
  std::array<std::array<int32_t, 2>, 4> matchableSeconds{};
  int32_t limitPlayCount = 0;
  int32_t coopStartWeek = 0;
  int32_t coopStartHour = 0;
  int64_t chargePlayCountTime = 0;
  int32_t sellPlayCount = 0;
  int32_t sellItemType = 0;
  int64_t sellItemValue = 0;
  int32_t mapDisplayStartMin = 0;
  int32_t mapDisplayEndMin = 0;
  void fields(auto&& f) {
    FIELDS(weekCycle, startWeeak, startHour, playHour, rewardHour, matchableSeconds, limitPlayCount,
           coopStartWeek, coopStartHour, chargePlayCountTime, sellPlayCount, sellItemType, sellItemValue,
           mapDisplayStartMin, mapDisplayEndMin);
  }
};

// The rewards for guilds of these ranks or, where rank_min is -1, of these scores. The master gets one item
// more.
struct RANK_REWARD_GUILD_INFO {
  static constexpr data::Table table{528, "rankreward_guild", "rankreward_guild_{0}"};
  int32_t id = -1;
  int32_t rank_min = -1;
  int32_t rank_max = -1;
  int64_t scoreMin = 0;
  int64_t scoreMax = 0;
  std::array<REWARD_ITEM_INFO, 3> rewardItemInfo;
  REWARD_ITEM_INFO rewardItemInfoMvp;
  data::Text<32> rankStringIndex;
  data::Text<128> displayResource;
  int32_t grade = 0;
  int32_t guildMasterRewardType = 0;
  int32_t guildMasterRewardId = 0;
  int64_t guildMasterRewardValue = 0;
  void fields(auto&& f) {
    FIELDS(id, rank_min, rank_max, scoreMin, scoreMax, rewardItemInfo, rewardItemInfoMvp, rankStringIndex,
           displayResource, grade, guildMasterRewardType, guildMasterRewardId, guildMasterRewardValue);
  }
};

struct GUILD_SKIN_ABILITY_INFO {
  static constexpr data::Table table{44, "guild_skin_buff"};
  int32_t skinID = 0;
  int32_t abilityType = 0;
  int32_t abilityValue = 0;
  data::Text<32> abilityNameIndex;
  void fields(auto&& f) { FIELDS(skinID, abilityType, abilityValue, abilityNameIndex); }
};

struct GUILD_SKIN_INFO {
  static constexpr data::Table table{332, "guild_skin"};
  int32_t id = 0;
  int32_t group = 0;
  int32_t displayOrder = 0;
  data::Text<32> skinName;
  data::Text<32> skinDesc;
  data::Text<128> skinMap;
  data::Text<128> icon;

  std::vector<GUILD_SKIN_ABILITY_INFO> skinAbilityInfoList;  // filled from their own file

  void fields(auto&& f) { FIELDS(id, group, displayOrder, skinName, skinDesc, skinMap, icon); }
};
