#include "guild/headquarters/agit_members.h"

#include "app/guild_manager.h"

namespace {

using testing::ElementsAre;

std::vector<int64_t> ids(const std::vector<GuildUserInfo>& list) {
  std::vector<int64_t> all;
  for (const GuildUserInfo& one : list) all.push_back(one.seq);
  return all;
}

TEST(AgitMembers, TheBestThreeOfThisWeekAreRankers) {
  GuildManager& guild = ::guild();
  guild._guildSchedule.emplace().curRankName = "7";
  guild._ownerGuildInfo.emplace().week_rankname = "7";
  struct Row {
    int64_t seq, points, joined;
    const char* week;
  };
  for (const Row& row :
       {Row{1, 900, 0, "6"}, {2, 50, 5, "7"}, {3, 80, 0, "7"}, {4, 50, 2, "7"}, {5, 50, 2, "7"}}) {
    GuildUserInfo& one = guild._lstGuildUserInfo.emplace_back();
    one.seq = one.account_seq = row.seq;
    one.week_rankpoint = row.points;
    one.join_time = row.joined;
    one.week_rankname = row.week;
  }
  AgitMembers members;
  members.arrange();
  EXPECT_THAT(ids(members._lstRanker), ElementsAre(3, 4, 5));
  EXPECT_THAT(ids(members._lstUnRanker), ElementsAre(2, 1));
  EXPECT_EQ(members.GetRank(5), 3);
  EXPECT_EQ(members.GetRank(2), 0);
}

TEST(AgitMembers, TheRaidHasItsOwnThree) {
  AgitMembers members;
  for (int64_t seq = 1; seq <= 5; ++seq) {
    GuildUserInfo& one = members._lstGuildUserInfo.emplace_back();
    one.seq = one.account_seq = seq;
  }
  members.arrangeRaid({{1, 4, 10}, {99, 1, 70}, {2, 3, 20}, {3, 2, 30}, {4, 5, 15}});
  EXPECT_THAT(ids(members._lstRaidRanker), ElementsAre(3, 2));
  EXPECT_THAT(ids(members._lstRaidOther), ElementsAre(4, 1));
  members.arrangeRaid({{1, 1, 30}, {2, 1, 30}, {3, 3, 20}, {4, 3, 20}, {5, 5, 9}});
  EXPECT_THAT(ids(members._lstRaidRanker), ElementsAre(1, 2, 3));
  EXPECT_THAT(ids(members._lstRaidOther), ElementsAre(4, 5));
}

}  // namespace
