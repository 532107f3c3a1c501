// What guilds do: dispatches, weekday missions and raids.
#pragma once

#include "data/records/codec.h"
#include "data/records/item_base.h"
#include "data/records/table.h"

struct GUILD_DISPATCH_SCHEDULE {
  static constexpr data::Table table{36, "guild_dispatch_schedule"};
  int32_t id = 0;
  int64_t startTime = 0;
  int64_t endTime = 0;
  int64_t stayTime = 0;
  int32_t addGuageValue = 0;
  int32_t changeValue = 0;
  void fields(auto&& f) { FIELDS(id, startTime, endTime, stayTime, addGuageValue, changeValue); }
};

struct GUILD_DISPATCH_COIN_INFO {
  static constexpr data::Table table{200, "guild_dispatch_item"};
  int32_t itemType = 0;
  int32_t itemId = 0;
  data::Text<32> name;
  data::Text<32> desc;
  data::Text<128> resource;
  void fields(auto&& f) { FIELDS(itemType, itemId, name, desc, resource); }
};

struct GUILD_DISPATCH_REWARD {
  static constexpr data::Table table{132, "guild_dispatch_reward"};
  int32_t id = 0;
  int32_t group = 0;
  int32_t sendValue = 0;
  int32_t maxGuage = 0;
  int32_t prob = 0;
  REWARD_ITEM_INFO reward;
  data::Text<32> display_str;
  void fields(auto&& f) { FIELDS(id, group, sendValue, maxGuage, prob, reward, display_str); }
};

struct GUILD_DISPATCH_BONUS {
  static constexpr data::Table table{8, "guild_dispatch_bonus"};
  int32_t count = 0;
  int32_t bonus = 0;
  void fields(auto&& f) { FIELDS(count, bonus); }
};

struct GUILD_WEEKDAY_MISSION {
  static constexpr data::Table table{160, "guild_week_day_mission"};
  int32_t index = 0;
  int32_t day = 0;
  int32_t completeType = 0;
  int32_t completeArg = 0;
  data::Text<32> mission_title;
  data::Text<32> mission_desc;
  REWARD_ITEM_INFO reward;
  void fields(auto&& f) {
    FIELDS(index, day, completeType, completeArg, mission_title, mission_desc, reward);
  }
};

struct GUILD_RAID_CONFIG {
  static constexpr data::Table table{16, "guild_raid_config"};
  int32_t _resetTicketCount = 0;
  std::array<int32_t, 3> _chargeFee{};
  void fields(auto&& f) { FIELDS(_resetTicketCount, _chargeFee); }
};

struct GUILD_RAID_BOSS_INFO {
  static constexpr data::Table table{356, "guild_raid_boss_info"};
  int32_t id = 0;
  int32_t mapId = 0;
  int64_t playMoney = 0;
  int64_t veyMoney = 0;
  int32_t abilityId = 0;
  int32_t reinforceId = 0;
  int32_t presetId = 0;
  data::Text<32> bossName;
  data::Text<128> bossImagePath;
  data::Text<128> bossPrefabPath;
  data::Text<32> mapName;
  void fields(auto&& f) {
    FIELDS(id, mapId, playMoney, veyMoney, abilityId, reinforceId, presetId, bossName, bossImagePath,
           bossPrefabPath, mapName);
  }
};

struct GUILD_RAID_BOSS_PRESET_GOODS_INFO {
  int32_t goodsId = 0;
  int32_t goodsGrade = 0;
  int32_t goodsTransAbilityId = 0;
  int32_t goodsTransAbilityGrade = 0;
  int32_t goodsImprintId = 0;
  int32_t goodsImprintLevel = 0;
  void fields(auto&& f) {
    FIELDS(goodsId, goodsGrade, goodsTransAbilityId, goodsTransAbilityGrade, goodsImprintId,
           goodsImprintLevel);
  }
};

// The items with which a raid's boss fights.
struct GUILD_RAID_BOSS_PRESET_INFO {
  static constexpr data::Table table{244, "guild_raid_boss_preset"};
  int32_t id = 0;
  int32_t characterId = 0;
  int32_t characterGrade = 0;
  int32_t characterExp = 0;
  int32_t titleId = 0;
  int32_t characterTransendId = 0;
  int32_t diceId = 0;
  int32_t diceGrade = 0;
  std::array<int32_t, 3> diceHole{};
  std::array<GUILD_RAID_BOSS_PRESET_GOODS_INFO, 8> goodsInfo;
  int32_t buyoutCount = 0;
  int32_t mcc = 0;
  void fields(auto&& f) {
    FIELDS(id, characterId, characterGrade, characterExp, titleId, characterTransendId, diceId, diceGrade,
           diceHole, goodsInfo, buyoutCount, mcc);
  }
};

// The rewards for guilds by their rank, and for players by the rank of their damage.
struct GUILD_RAID_RANK_REWARD {
  static constexpr data::Table table{340, "guild_raid_grank_reward", "guild_raid_dmgrank_reward"};
  int32_t season = 0;
  int32_t minRank = 0;
  int32_t maxRank = 0;
  int64_t rateValue = 0;
  std::array<REWARD_ITEM_INFO, 2> rewardInfo;
  data::Text<32> rankStringIndex;
  data::Text<128> displayResource;
  void fields(auto&& f) {
    FIELDS(season, minRank, maxRank, rateValue, rewardInfo, rankStringIndex, displayResource);
  }
};

struct GUILD_RAID_BAN_ITEMS {
  static constexpr data::Table table{8, "guild_raid_ban_list"};
  int32_t id = 0;
  int32_t typeId = 0;
  void fields(auto&& f) { FIELDS(id, typeId); }
};
