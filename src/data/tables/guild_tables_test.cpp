#include "data/tables/guild_tables.h"

#include "core/time_manager.h"
#include "data/records/rows_guild.h"
#include "data/tables/test_tables.h"
#include "testing/log_watch.h"

namespace {

struct GuildTablesTest : TablesTest {};

TEST_F(GuildTablesTest, LevelsFollowExperienceAndEmblemsHaveABuffForEach) {
  EXPECT_EQ(store.GetMaxGuildLevel(), 0);
  tables.put("guild_level_setting", "level | exp", {"1 | 0", "2 | 100", "3 | 300"});
  tables.put("guild_emblem_7_buff", "abilityValue", {"5", "6"});
  DataManager::get().LoadData();
  for (const auto [exp, level] : {std::pair{-1, 1}, {99, 1}, {100, 2}, {300, 3}})
    EXPECT_EQ(store.GetGuildLevel(exp), level) << exp;
  EXPECT_EQ(store.GetMaxGuildLevel(), 3);
  EXPECT_EQ(store.GetGuildEmblemBuffInfo(2, 7)->abilityValue, 6);
  for (const auto [level, emblem] : {std::pair{0, 7}, {3, 7}, {1, 8}})
    EXPECT_EQ(store.GetGuildEmblemBuffInfo(level, emblem), nullptr) << level;
}

TEST_F(GuildTablesTest, SkinsAddTheirAbilitiesUp) {
  expectError("skin id [3]");
  tables.put("guild_skin", "id", {"1", "2"});
  tables.put("guild_skin_buff", "skinID | abilityType | abilityValue",
             {"1 | 6 | 3", "1 | 6 | 4", "1 | 5 | 9", "3 | 6 | 1"});
  EXPECT_EQ(store.GetGuildSkinAbilityValue(1, 6), 7);
  EXPECT_EQ(store.GetGuildSkinAbilityValue(2, 6), 0);
  EXPECT_EQ(store.GetGuildSkinAbilityValue(3, 6), 0);
}

TEST_F(GuildTablesTest, AWeekMayHaveRewardsOfItsOwn) {
  tables.put("rankreward_guild", "id", {"1", "2"});
  tables.put("rankreward_guild_20240304", "id", {"3"});
  store.LoadRankRewardGuildInfo(TimeManager::ToUTCTime("2024-03-04"));
  EXPECT_EQ(store.GetRankRewardGuildInfo(1), nullptr);
  EXPECT_NE(store.GetRankRewardGuildInfo(3), nullptr);
  store.LoadRankRewardGuildInfo(TimeManager::ToUTCTime("2024-03-11"));
  EXPECT_NE(store.GetRankRewardGuildInfo(1), nullptr);
}

}  // namespace
