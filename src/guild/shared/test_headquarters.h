// The test player in the headquarters of their guild.
#pragma once

#include "servers/guild.h"
#include "testing/playing.h"

struct GuildVisits : Playing {
  servers::Guild& guild() { return *servers::guilds(servers()).of(player()); }
  std::string nameOf(int64_t account) { return servers().find(account)->userInfo.nickName.str(); }

  void enter() {
    go(SCENE_GUILD_AGIT);
    pass(5);
    endGuide();
  }
  void endGuide() {
    for (int step = 0; step < 3; ++step) tap("guide/bg");
  }
};
