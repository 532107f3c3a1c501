#include "guild/guild_texts.h"

#include <gtest/gtest.h>

#include "app/game_global.h"
#include "app/guild_manager.h"
#include "core/time_manager.h"
#include "data/records/web_guild.h"
#include "data/tables/test_tables.h"
#include "testing/device_zone.h"
#include "testing/log_watch.h"
#include "text/test_texts.h"

namespace {

using Type = GuildHistoryInfo::GUILD_HISTORY_TYPE;

TEST(GuildTexts, WhatHasHappened) {
  TestTables tables;
  tables.put("guild_emblem", "emblemID | nameStringIndex", {"7 | wave"});
  tables.put("guild_dispatch_schedule", "id | startTime | endTime", {"2 | 3600 | 7200"});
  TestTexts texts{{{"wave", "Wave"},
                   {"GUILD_HISTORY_MEMBER_BANISH", "{0} removed {1}"},
                   {"GUILD_HISTORY_EMBLEM_LEVEL_UP", "{0} is {1}"},
                   {"GUILD_HISTORY_DISPATCH_SEND", "{0} to {1}"}}};
  const std::pair<GuildHistoryInfo, const char*> cases[] = {
      {{.type = Type::GUILD_HISTORY_BANISH, .nickname = "Bob", .kickerNickName = "Ann"}, "Ann removed Bob"},
      {{.type = Type::GUILD_HISTORY_EMBLEM_LEVEL_UP, .emblemID = 7, .emblemLevel = 3}, "Wave is 3"},
      {{.type = Type::GUILD_HISTORY_EMBLEM_LEVEL_UP, .emblemID = 8}, ""},
      {{.type = Type::GUILD_HISTORY_DISPATCH_SEND, .emblemID = 2, .emblemLevel = 84'600}, "01:00 to 02:00"},
      {{.type = Type::GUILD_HISTORY_STAMP_LEVEL_UP}, ""},
      {{.type = 25}, ""}};
  expectError("invalid guild history type: 25");
  for (const auto& [event, text] : cases) EXPECT_EQ(GetGuildHistoryMessage(event), text) << event.type;
}

TEST(GuildTexts, VisitsAreToldByThePlayersOwnClock) {
  const KoreanZone zone;
  EXPECT_EQ(dispatchClock(18 * TimeManager::HOUR_SEC), "03:00");
}

TEST(GuildTexts, TheMatchWeek) {
  const TestTexts texts{{"Guild_Timecount_NextStart", "starts in {0}"},
                        {"Guild_Timecount_RoundRemain", "ends in {0}"},
                        {"Guild_Timecount_NextRound", "goes on in {0}"},
                        {"Guild_Timecount_ToGetReward", "rewards in {0}"}};
  GuildManager& guild = GuildManager::instance();
  EXPECT_EQ(GetGuildRemainTime(true), "");
  constexpr int64_t start = 1'000'000'000;
  global().ownRecords().OwnerInfo.guildSeq = 1;
  auto& week = guild._guildSchedule.emplace();
  week.thisWeekStartTime = start;
  week.thisWeekEndTime = start + 50'000;
  week.nextWeekStartTime = start + 60'000;
  week.matchableSeconds = {{{3600, 7200}, {36000, 39600}, {-1, -1}, {0, 0}}};
  const std::pair<int64_t, const char*> cases[] = {{0, "goes on in 01:00:00"},
                                                   {3600, "ends in 01:00:00"},
                                                   {7200, "goes on in 08:00:00"},
                                                   {40'000, "rewards in 02:46:40"},
                                                   {50'000, "starts in 03:46:40"}};
  for (const auto& [second, text] : cases) {
    TimeManager::SetUTCStandard(start + second);
    EXPECT_EQ(GetGuildRemainTime(true), text) << second;
  }
}

}  // namespace
