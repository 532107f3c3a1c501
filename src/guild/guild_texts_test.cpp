#include "guild/guild_texts.h"

#include <gtest/gtest.h>

#include "data/records/web_guild.h"
#include "data/tables/test_tables.h"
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

}  // namespace
