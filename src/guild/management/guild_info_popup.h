// A guild as the rankings show it. They open the popup GUILD_INFO with this.
#pragma once

#include "data/records/web_guild.h"

struct GuildInfoArg {
  GuildInfo guild;
  bool isRaidInfo = false;  // shows the guild's place in the raid, not that of the week
};
