// A guild as the rankings show it. They open the popup GUILD_INFO with this.
#pragma once

#include "data/records/web_guild.h"

struct GuildInfoArg {
  GuildInfo guild;
  bool isRaidInfo = false;  // its place in the raid; else that of the week
};
