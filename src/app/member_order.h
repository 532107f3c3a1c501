// The members of the player's guild in the order in which they can be met: who is online, then who left last.
#pragma once

#include <algorithm>

#include "app/guild_manager.h"

inline std::vector<GuildUserInfo> membersByPresence() {
  std::vector<GuildUserInfo> members = GuildManager::instance()._lstGuildUserInfo;
  std::ranges::stable_sort(members, {}, [](const GuildUserInfo& one) {
    return std::pair(!GuildManager::IsOn(one), -one.logout_time);
  });
  return members;
}
