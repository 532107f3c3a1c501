#include "guild/shared/guild_events.h"

#include "app/game_global.h"
#include "app/guild_manager.h"
#include "data/records/define.h"
#include "guild/shared/test_headquarters.h"
#include "lobby/start_up/test_visits.h"
#include "net/messages/guild.h"
#include "net/web/web_codes.h"

namespace {

using GuildEventPages = LobbyVisits;

TEST_F(GuildEventPages, BanishmentsOnTwoPagesAreBothActedOn) {
  // The lobby's start asks for the events, too. It has to be over before their answer is replaced.
  start();
  waitForStart();
  const auto page = [](int64_t seq, const char* guild) {
    P_GC_USER_GUILD_EVENT_LIST list;
    list.maxCount = 2;
    list.itemlList[0] = {
        .seq = seq, .type = Define::GUILD_USER_EVENT::GUILD_USER_BANISH, .guildSeq = 9, .guildName = guild};
    return list;
  };
  servers().replace([page](servers::Player& player, const P_CG_USER_GUILD_EVENT_LIST& request) {
    player.send(page(request.lastSeq + 1, "Owls"));
  });
  global().ownRecords().OwnerInfo.guildSeq = 9;
  tell(page(4, "Foxes"));
  for (const char* guild : {"Foxes", "Owls"}) {
    waitFor(std::string("no longer a member of the guild ") + guild);
    tap("btn_ok");
  }
  EXPECT_EQ(global().OwnerInfo.guildSeq, 0);
  const auto deleted = servers().heard<P_CG_DELETE_USER_GUILD_EVENT>();
  ASSERT_EQ(deleted.size(), 2u);
  EXPECT_EQ(deleted[1].seq, 5);
  EXPECT_TRUE(guildEvents()._lstGuildEventInfo.empty());
}

TEST_F(GuildVisits, WhoIsAwayWhenTheirGuildIsClosedIsToldOnceAtTheNextLogin) {
  servers::guilds(servers()).close(guild());
  restart();
  waitFor("@GUILD_EVENT_BANISH");
  picture("guild_closed_meanwhile");
  tap("btn_ok");
  pass(1);
  EXPECT_FALSE(shows("@lobby_guild_raid"));
  restart();
  pass(10);
  EXPECT_EQ(popups(), 0);
}

TEST_F(GuildVisits, WhoIsThrownOutDuringAMatchAndEndsTheGameIsToldAtTheNextLogin) {
  servers().delay<P_CG_USER_GUILD_EVENT_LIST>(servers::Servers::forever);  // asked for only after the match
  servers::guilds(servers()).banish(guild(), player(), servers().person(1));
  pass(1);
  EXPECT_FALSE(GuildManager::IsGuildJoin());
  servers().restore();
  restart();
  waitFor("@GUILD_EVENT_BANISH");
  tap("btn_ok");
  restart();
  pass(10);
  EXPECT_EQ(popups(), 0);
}

TEST_F(GuildVisits, WhoIsThrownOutIsToldOnceThoughTheEventComesLater) {
  servers().replace([](servers::Player& player, const P_CG_USER_GUILD_EVENT_LIST&) {
    player.send(P_GC_USER_GUILD_EVENT_LIST());
  });
  servers::guilds(servers()).banish(guild(), player(), servers().person(1));
  waitFor("@GUILD_EVENT_BANISH");
  tap("btn_ok");
  servers().restore();
  go(SCENE_GUILD_CREATE);
  pass(2);
  EXPECT_EQ(servers().heard<P_CG_DELETE_USER_GUILD_EVENT>().size(), 1u);
  EXPECT_FALSE(shows("@GUILD_EVENT_BANISH"));
}

TEST_F(GuildVisits, WhoseGuildIsClosedIsToldAlsoByAServiceThatRefusesToKnowThem) {
  servers::guilds(servers()).close(guild());
  servers().replace("/guild/GuildUserInfo", [](const servers::WebRequest&) {
    return servers::failure(ResultType::ERROR_NOT_GUILD_MEMBER);
  });
  ::guild().SendOwnerInfo(false);
  waitFor("@ERROR_NOT_GUILD_MEMBER");
  tap("btn_ok");
  waitFor("@GUILD_EVENT_BANISH", 90);
}

// For a while the service names nobody, or an empty record. Only if it goes on, the guild is lost.
TEST_F(GuildVisits, WhomTheServiceForgetsForAWhileStaysAMember) {
  for (const auto& none :
       {servers::success(), servers::success({{"guildUserInfo", boost::json::object{{"account_seq", 0}}}})}) {
    servers().replace("/guild/GuildUserInfo", [none](const servers::WebRequest&) { return none; });
    ::guild().SendOwnerInfo(false);
    pass(30);
    servers().restore();
    pass(90);
    EXPECT_EQ(popups(), 0);
    EXPECT_EQ(global().OwnerInfo.guildSeq, guild().seq);
  }
  servers().replace("/guild/GuildUserInfo", [](const servers::WebRequest&) { return servers::success(); });
  ::guild().SendOwnerInfo(false);
  waitFor("@GUILD_EVENT_BANISH", 90);
  EXPECT_EQ(global().OwnerInfo.guildSeq, 0);
}

TEST_F(GuildVisits, WhoHasJustJoinedElsewhereIsAMemberBeforeTheServiceKnows) {
  player().userInfo.guildJoinTime = servers().clock.now();
  servers().replace("/guild/GuildUserInfo", [](const servers::WebRequest&) { return servers::success(); });
  restart();
  pass(200);
  EXPECT_EQ(popups(), 0);
  servers().restore();
  waitUntil([] { return ::guild()._ownerInfo.has_value(); }, 200);
}

struct Invited : Playing {
  Invited() { startsByItself = false; }
};
TEST_F(Invited, AThousandTimesByOneGuildLoadsThemAllOnlyOnce) {
  servers::Guilds& all = servers::guilds(servers());
  all.leave(*all.of(player()), player());
  addGuildEvent(player(), Define::GUILD_USER_EVENT::GUILD_USER_INVATE, *all.find(3));
  for (int i = 0; i < 1000; ++i)
    addGuildEvent(player(), Define::GUILD_USER_EVENT::GUILD_USER_INVATE, *all.find(5));
  const int64_t last = player().state<servers::GuildEvents>().all.back().seq;
  start();
  go(SCENE_GUILD_CREATE);
  waitUntil([&] { return guildEvents().GetLastEventSeq() == last; });
  pass(1);
  go(SCENE_LOBBY);
  const size_t before = servers().heard<P_CG_USER_GUILD_EVENT_LIST>().size();
  go(SCENE_GUILD_CREATE);
  pass(1);
  EXPECT_EQ(servers().heard<P_CG_USER_GUILD_EVENT_LIST>().size(), before + 1);
  EXPECT_EQ(guildEvents().GetEventCount(Define::GUILD_USER_EVENT::GUILD_USER_INVATE), 2);
}

}  // namespace
