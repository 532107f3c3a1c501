// The picture of a boss of the guild's raid.
#pragma once

#include "data/records/rows_guild_activity.h"

inline std::string bossPicture(const GUILD_RAID_BOSS_INFO& boss) {
  return "Sprite/icon_group/icon_character/" + boss.bossImagePath.str();
}
