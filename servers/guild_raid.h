#pragma once

#include "data/records/mode_presets.h"
#include "servers/player.h"

struct P_CG_GUILD_RAID_MATCH;

namespace servers {

// `player.state<RaidRecord>()`
struct RaidRecord {
  explicit RaidRecord(Player& player);
  USER_GUILD_RAID_INFO info;
  std::array<USER_GUILD_RAID_EQUIP_INFO, 4> teams;  // empty at first: what is in one can't be fed or sold
  int64_t lentSkill = 0, lentGoods = 0;             // by serial number
  std::set<int64_t> usedSkills, usedGoods;          // of this season, by their lenders
};

USER_GUILD_RAID_EQUIP_INFO wornTeam(const Player& player);  // a first team of what the player wears

// Takes a ticket for a raid with that team and what is lent to it. Nothing when it may not be fought.
std::optional<USER_EQUIP_INFO> beginRaid(Player& player, const P_CG_GUILD_RAID_MATCH& request);
int64_t raidPoints(Player& player);            // of this season
int64_t bookRaid(Player& player, bool isWon);  // its score, for the player and their guild

}  // namespace servers
