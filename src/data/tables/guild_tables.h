// Guilds: the coins of their expeditions.
#pragma once

#include "data/tables/table.h"

struct GUILD_DISPATCH_COIN_INFO;

class GuildTables {
 public:
  const GUILD_DISPATCH_COIN_INFO* GetGuildDispatchCoin(int32_t itemType, int32_t itemId) const;

  data::TableList<GUILD_DISPATCH_COIN_INFO> _guildDispatchCoinList;

 protected:
  GuildTables();
  ~GuildTables();
};
