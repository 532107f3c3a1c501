/*
 * Sends the guild's requests to test servers and checks what the replies leave in the guild
 * manager and the holdings. Each case sets the reply of a path, sends the request and waits for
 * its answer before it looks, since it is the reply that fills the records.
 */
#include "app/guild_manager.h"
#include "app/holdings.h"
#include "core/time_manager.h"
#include "data/records/rows_guild.h"
#include "data/tables/data_manager.h"
#include "data/tables/table_reading.h"
#include "testing/playing.h"

namespace {

using boost::json::array;
using boost::json::object;

struct GuildRequests : Playing {
  void answer(const char* path, const object& body) {
    servers().replace(path, [body](const servers::WebRequest&) { return servers::success(body); });
  }
  template <class T>
  T result(engine::Answer<T> sent) {
    waitUntil([&] { return sent.done(); });
    return sent.value();
  }
};

TEST_F(GuildRequests, KeepWhatTheServiceTells) {
  const auto member = [](int64_t id, int grade) { return object{{"account_seq", id}, {"grade", grade}}; };
  answer("/guild/GuildUserInfoList", {{"lstGuildUserInfo", array{member(1, 0), member(2, 2), member(3, 1)}}});
  answer("/guild/GuildUserRankList",
         {{"lstGuildUserInfo", array{object{{"account_seq", 3}, {"week_rankpoint", 70}}, member(9, 0)}}});
  // The && sends the second request only after the first has succeeded, so the points find their
  // members already there.
  EXPECT_TRUE(result(guild().SendGuildUserInfoList()) && result(guild().SendGuildUserRankList()));
  ASSERT_EQ(guild()._lstGuildUserInfo.size(), 3u);
  // The members end up ordered by grade: accounts 1, 2, 3 with grades 0, 2, 1 become 1, 3, 2.
  // Account 9 is only in the rank list and adds no member.
  EXPECT_EQ(guild()._lstGuildUserInfo[1].account_seq, 3);
  EXPECT_EQ(guild()._lstGuildUserInfo[1].week_rankpoint, 70);

  // With two guilds in the reply the request counts as failed and neither is kept.
  answer("/guild/GuildInfo", {{"guildInfo", array{object{{"guild_seq", 1}}, object{{"guild_seq", 2}}}}});
  EXPECT_FALSE(result(guild().SendOwnerGuildInfo()));
  EXPECT_FALSE(guild()._ownerGuildInfo) << "which of the two?";

  // The number in the first key counts the table's rows. Backwards, the first row is that of emblem 3.
  DataManager::get()._guildEmblemList.afterReading([](auto& rows) { std::ranges::reverse(rows); });
  DataManager::get()._guildEmblemList.reload();
  answer("/guild/GuildEmblem",
         {{"info", array{object{{"emblem_activelimittime_1", 77}, {"emblem_charge", 5}}}}});
  // The entry names no kicker, yet a name has to stand there afterwards.
  answer("/guild/GuildHistory", {{"lstBoardHistory", array{object{{"type", 4}, {"nickname", "Ann"}}}}});
  EXPECT_TRUE(result(guild().SendGuildEmblem()) && result(guild().SendGuildHistory()));
  EXPECT_EQ(guild().emblemEnd(3), 77);
  EXPECT_FALSE(guild()._lstGuildHistoryInfo.at(0).kickerNickName.empty()) << "the administration";

  const int64_t today = TimeManager::NowDayTime();
  const auto stamps = [](int64_t day, int count) {
    return object{{"standard_stamp_time", day}, {"count", count}};
  };
  constexpr int64_t day = TimeManager::DAY_SEC;
  // Of the three days, yesterday's stamps are kept: 4, not today's 9 nor the 7 of the day before.
  answer(
      "/guild/GuildStampInfo",
      {{"lstGuildStampInfo", array{stamps(today, 9), stamps(today - day, 4), stamps(today - 2 * day, 7)}}});
  EXPECT_TRUE(result(guild().SendGuildStampInfo()));
  EXPECT_EQ(guild()._guildStampInfo->count, 4);
}

TEST_F(GuildRequests, ANewRoundOfCooperationStartsAtNothing) {
  // Both start away from their empty values, so that a reset shows.
  holdings().userGuildInfo.guild_point = 60;
  holdings().userGuildInfo.op_reward.fill(true);
  const int64_t round = guild()._guildSchedule.value().curOpRankName;
  // The same round again must keep the 60 points; the next number clears points and rewards.
  answer("/guild/GuildSchedule", {{"curOpRankName", round}});
  EXPECT_TRUE(result(guild().SendGuildSchedule()));
  EXPECT_EQ(holdings().userGuildInfo.guild_point, 60);
  answer("/guild/GuildSchedule", {{"curOpRankName", round + 1}});
  EXPECT_TRUE(result(guild().SendGuildSchedule()));
  EXPECT_EQ(holdings().userGuildInfo.guild_point, 0);
  EXPECT_THAT(holdings().userGuildInfo.op_reward, testing::Each(false));
}

TEST_F(GuildRequests, FailuresReachWhoWaits) {
  for (const char* path : {"/guild/GuildOpRankPoint", "/guild/GuildBoardWrite", "/guild/GuildRaidUsePreset"})
    servers().replace(path, [](const servers::WebRequest&) { return servers::failure(-2150); });
  // This request tells of its failure by -1, the other two by false.
  EXPECT_EQ(result(guild().SendOwnerGuildCoopInfo()), -1);
  EXPECT_FALSE(result(guild().SendGuildBoardWrite("Hello")));
  EXPECT_FALSE(result(guild().SendGuildRaidUsePreset(5, 1)));
  waitFor("@ERROR_INVALID_GUILD_GRADE");
  // A post that failed does not fetch the board anew.
  EXPECT_TRUE(servers().heard("/guild/GuildBoardList").empty());
}

}  // namespace
