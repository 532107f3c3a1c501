#include "data/tables/guild_tables.h"

#include "data/records/rows_guild_activity.h"
#include "data/tables/table_reading.h"

GuildTables::GuildTables() = default;

GuildTables::~GuildTables() = default;

const GUILD_DISPATCH_COIN_INFO* GuildTables::GetGuildDispatchCoin(int32_t itemType, int32_t itemId) const {
  return data::firstWhere(_guildDispatchCoinList, [&](const GUILD_DISPATCH_COIN_INFO& row) {
    return row.itemType == itemType && row.itemId == itemId;
  });
}
