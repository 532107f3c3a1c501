#include "app/guild_manager.h"

#include <gmock/gmock.h>

#include "app/game_global.h"
#include "core/time_manager.h"
#include "data/records/rows_guild.h"
#include "data/tables/test_tables.h"
#include "rules/refusal.h"

namespace {

constexpr int64_t sevenDays = TimeManager::WEEK_DAY * TimeManager::DAY_SEC;
constexpr int64_t week = 1'000'000, end = week + sevenDays - TimeManager::DAY_SEC, next = week + sevenDays;

struct GuildRules : TablesTest {
  GuildRules() {
    global().ownRecords().OwnerInfo.guildSeq = 1;
    auto& schedule = guild._guildSchedule.emplace();
    schedule.thisWeekStartTime = week;
    schedule.thisWeekEndTime = end;
    schedule.nextWeekStartTime = next;
    schedule.matchableSeconds = {{{3600, 7200}, {36000, 39600}, {-1, -1}, {-1, -1}}};
    schedule.totalRankerCount = 9;
  }
  GuildManager& guild = GuildManager::instance();
};

TEST_F(GuildRules, TheMatchWeek) {
  struct Case {
    int64_t now;
    bool isDay, isMatch, isReward;
    int64_t remaining;
  };
  for (const Case& c : {Case{week - 10, false, false, false, next + 3600 - (week - 10)},
                        {week, true, false, false, 3600},
                        {week + 3600, true, true, false, 3600},
                        {week + 7200, true, false, false, 28'800},
                        {week + 40'000, true, false, false, end - week - 40'000},
                        {end, false, false, true, next + 3600 - end},
                        {next, false, false, false, 3600}}) {
    TimeManager::SetUTCStandard(c.now);
    EXPECT_EQ(guild.IsGuildMatchDay(), c.isDay) << c.now;
    EXPECT_EQ(guild.IsGuildMatchTime(), c.isMatch) << c.now;
    EXPECT_EQ(guild.IsGuildRewardTime(), c.isReward) << c.now;
    EXPECT_EQ(guild.GetRemainingMatchGuildTime(), c.remaining) << c.now;
  }
  EXPECT_EQ(guild.GetLastRoundEndTime(), week + 39'600);

  guild._guildSchedule->matchableSeconds[0].start = -1;  // all of it is open
  TimeManager::SetUTCStandard(week + 5);
  EXPECT_TRUE(guild.IsGuildMatchTime());
  EXPECT_EQ(guild.GetRemainingMatchGuildTime(), end - week - 5);
  EXPECT_EQ(guild.GetLastRoundEndTime(), 0);

  global().ownRecords().OwnerInfo.guildSeq = 0;
  EXPECT_FALSE(guild.IsGuildMatchDay() || guild.IsGuildMatchTime());
  EXPECT_TRUE(guild.IsEnableMercenaryRegisterTime());
}

TEST_F(GuildRules, ASkinMakesThingsCheaper) {
  tables.put("guild_common_reward", "type | donate_ItemValue", {"5 | 7", "1 | 150"});
  tables.put("guild_skin", "id", {"4"});
  tables.put("guild_skin_buff", "skinID | abilityType | abilityValue", {"4 | 58 | 3", "4 | 60 | 5"});
  GUILD_SHOP_INFO_BUFF item;
  item.useItemValue = 150;
  EXPECT_EQ(guild.GetDonateItemValue(), 150);
  EXPECT_EQ(guild.GetGuildShopPrice(item), 150);
  guild._ownerGuildInfo.emplace().equip_skin_id = 4;
  EXPECT_EQ(guild.GetDonateItemValue(), 146);
  EXPECT_EQ(guild.GetGuildShopPrice(item), 142);
}

TEST_F(GuildRules, RewardsGoByRankAndThenByPoints) {
  tables.put("rankreward_guild", "id | rank_min | rank_max | scoreMin | scoreMax",
             {"1 | 1 | 1 | 0 | 0", "2 | 2 | 3 | 0 | 0", "3 | -1 | -1 | 500 | 9999", "4 | -1 | -1 | 0 | 499"});
  for (const auto& [rank, points, id] : {std::tuple{1, 0, 1}, {2, 9000, 2}, {5, 900, 3}, {5, 20, 4}}) {
    GuildInfo now, before;
    now.rank = before.prevRank = rank;
    now.week_rankpoint = before.prevRankScore = points;
    ASSERT_TRUE(guild.GetRankRewardGuildInfo(now)) << rank;
    EXPECT_EQ(guild.GetRankRewardGuildInfo(now)->id, id) << rank;
    EXPECT_EQ(GuildManager::GetPreWeekGuildRankGrade(before), id) << rank;
  }
  EXPECT_FALSE(guild.GetRankRewardGuildInfo({})) << "not ranked";
}

TEST_F(GuildRules, NewMembersWaitBeforeTheyAreSentOut) {
  TimeManager::SetUTCStandard(week);
  EXPECT_TRUE(guild.whyNoDispatch()) << "without a membership";
  guild._ownerInfo.emplace().join_time = week - sevenDays + 1;
  EXPECT_EQ(guild.whyNoDispatch().key, "str_dispatch_7day");
  guild._ownerInfo->join_time = week - sevenDays;
  EXPECT_FALSE(guild.whyNoDispatch());
}

TEST_F(GuildRules, ANewLevelIsToldOnce) {
  tables.put("guild_level_setting", "level | exp", {"1 | 0", "2 | 100"});
  guild._ownerGuildInfo.emplace();
  EXPECT_FALSE(guild.takeGuildLevelUp());
  guild._ownerGuildInfo->guild_exp = 100;
  EXPECT_TRUE(guild.takeGuildLevelUp());
  EXPECT_FALSE(guild.takeGuildLevelUp());
}

TEST_F(GuildRules, WhatBelongsToTheWeekOutlastsTheMembership) {
  guild._ownerGuildInfo.emplace();
  guild._ownerInfo.emplace();
  guild._guildUserDonateInfo.shopCount = 2;
  guild._lstGuildUserInfo.emplace_back();
  guild.Clear();
  EXPECT_FALSE(guild._ownerGuildInfo || guild._ownerInfo || !guild._lstGuildUserInfo.empty());
  EXPECT_TRUE(guild._guildSchedule);
  EXPECT_EQ(guild._guildUserDonateInfo.shopCount, 2);
}

}  // namespace
