#include "data/tables/guild_raid_tables.h"

#include "data/records/define.h"
#include "data/tables/test_tables.h"

namespace {

struct GuildRaidTablesTest : TablesTest {};

TEST_F(GuildRaidTablesTest, SeasonsWithoutRowsPayWhatOthersPaid) {
  tables.put("guild_raid_grank_reward", "season | rateValue", {"1 | 1", "2 | 10", "2 | 30"});
  tables.put("guild_raid_dmgrank_reward", "season", {"0", "1", "1"});
  EXPECT_EQ(store.GetGuildRaidGuildRankInfoList(5).size(), 2u);
  EXPECT_EQ(store.GetGuildRaidScoreRankInfoList(5).size(), 1u);
  EXPECT_EQ(store.GetGuildRaidGuildRankRateInfo(2, 30).second, 1);
  EXPECT_EQ(store.GetGuildRaidGuildRankRateInfo(2, 31).second, -1);
  EXPECT_EQ(store.GetGuildRaidGuildRankRateInfo(5, 1).second, -1);
}

TEST_F(GuildRaidTablesTest, BansAreOfOneKindOfItem) {
  tables.put("guild_raid_ban_list", "id | typeId", {"2 | 7", "6 | 8"});
  EXPECT_TRUE(store.IsGuildRaidBanItem(Define::GUILD_RAID_BAN_ITEM_TYPE::GRBIT_SKILLCARD, 7));
  EXPECT_FALSE(store.IsGuildRaidBanItem(Define::GUILD_RAID_BAN_ITEM_TYPE::GRBIT_GOODS, 7));
}

}  // namespace
