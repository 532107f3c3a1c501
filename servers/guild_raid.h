#pragma once

#include "data/records/mode_presets.h"
#include "data/records/season_schedules.h"
#include "servers/player.h"

struct P_CG_GUILD_RAID_MATCH;

namespace servers {

// `servers.state<RaidSeason>()`. It is fought for five days and pays from half a day later; then comes the next.
struct RaidSeason {
  explicit RaidSeason(Servers& servers);
  GUILD_RAID_SCHEDULE times;
};

// `player.state<RaidRecord>()`
struct RaidRecord {
  explicit RaidRecord(Player& player);
  USER_GUILD_RAID_INFO info;
  // The teams are empty at first, because the items of a team can't be used up.
  std::array<USER_GUILD_RAID_EQUIP_INFO, 4> teams;
  int64_t lentSkill = 0, lentGoods = 0;     // the serial numbers of what the player lends
  std::set<int64_t> usedSkills, usedGoods;  // whose lent items the player has used in this season
  USER_ITEM_SKILL supportSkill;             // what is lent for the latest raid
  USER_ITEM_GOODS supportGoods;
};

USER_GUILD_RAID_EQUIP_INFO wornTeam(const Player& player);  // what the player wears, as the first team

// Takes a ticket, and answers the equipment to fight with. None when the raid may not be fought.
std::optional<USER_EQUIP_INFO> beginRaid(Player& player, const P_CG_GUILD_RAID_MATCH& request);
int64_t raidPoints(Player& player);               // of this season
void bookRaid(Player& player, int64_t wonMoney);  // what the boss has paid counts, whoever has won

}  // namespace servers
