#include <gmock/gmock.h>

#include "app/game_global.h"
#include "app/guild_manager.h"
#include "guild/shared/guild_events.h"
#include "net/messages/guild.h"
#include "net/web/web_codes.h"
#include "servers/guild.h"
#include "society/chat/guild_chat_manager.h"
#include "testing/playing.h"
#include "testing/quick_taps.h"

namespace {

// The player has left their guild, and two others want them.
struct FindingAGuild : Playing {
  FindingAGuild() { startsByItself = false; }
  void enter() {
    leave();
    addGuildEvent(player(), 0, *all().find(3));
    addGuildEvent(player(), 0, *all().find(4));
    start();
    go(SCENE::SCENE_GUILD_CREATE);
    pass(0.5);
    for (int i = 0; i < 2 && sees("guide/bg"); ++i) tap("guide/bg");
  }
  // The screen shows three guilds at random, so others are asked for until this one appears.
  void choose(const std::string& guild) {
    for (int i = 0; i < 30 && !shows(guild); ++i) {
      tap("@guild_others");
      pass(0.3);
    }
    tap(guild);
  }
  void leave() { all().leave(*own(), player()); }
  servers::Guilds& all() { return servers::guilds(servers()); }
  servers::Guild* own() { return all().of(player()); }
  std::string guildName() { return own() ? own()->name : ""; }
};

TEST_F(FindingAGuild, JoinsOneThatWasSuggested) {
  enter();
  picture("guild_find");
  tap("@guild_others");
  pass(0.3);
  EXPECT_EQ(servers().heard("/guild/GuildRecommendList").size(), 1u);
  EXPECT_FALSE(shows("IronRing")) << "it takes nobody";
  choose("LuckySeven");
  picture("guild_chosen");
  EXPECT_TRUE(shows("Seven friends and a kettle."));
  tap("btn_join");
  waitUntil([this] { return scene() == SCENE::SCENE_GUILD_AGIT; });
  EXPECT_TRUE(shows(text::of("GUILD_JOIN_COMPLETE", "LuckySeven")));
  pass(0.5);
  picture("guild_joined");
  EXPECT_EQ(guildName(), "LuckySeven");
  EXPECT_EQ(global().OwnerInfo.guildSeq, own()->seq);
  EXPECT_TRUE(GuildChatManager::Instance().isReady());
}

TEST_F(FindingAGuild, AnInvitationOpensAClosedGuild) {
  enter();
  EXPECT_TRUE(sees("btn_tab_invite/ico_new"));
  tap("@guild_tab_invitations");
  picture("guild_invitations");
  tapTwiceQuickly(*this, {"btn_allX", "VelvetPaw"});
  pass(0.3);
  EXPECT_FALSE(shows("VelvetPaw"));
  EXPECT_EQ(player().state<servers::GuildEvents>().all.size(), 1u);
  tap(text::of("GUILD_INVITE", "IronRing"));
  tap("btn_join");
  waitUntil([this] { return scene() == SCENE::SCENE_GUILD_AGIT; });
  EXPECT_EQ(guildName(), "IronRing");
  pass(0.5);
  EXPECT_TRUE(player().state<servers::GuildEvents>().all.empty());
}

TEST_F(FindingAGuild, InvitationsThatComeLateAreNotDeniedBefore) {
  servers().delay<P_CG_USER_GUILD_EVENT_LIST>(5);
  enter();
  tap("@guild_tab_invitations");
  pass(1);
  EXPECT_TRUE(shows("@loading") && !shows("@guild_none_invites"));
  waitFor(text::of("GUILD_INVITE", "IronRing"));
}

TEST_F(FindingAGuild, InvitationsComeInPagesAndAreRefusedByGuildOrAllAtOnce) {
  for (int i = 0; i < 23; ++i) addGuildEvent(player(), 0, *all().find(i < 22 ? 5 : 2));
  enter();
  EXPECT_EQ(servers().heard<P_CG_USER_GUILD_EVENT_LIST>().size(), 2u);
  EXPECT_EQ(guildEvents().GetEventCount(0), 4) << "one of each guild";
  tap("@guild_tab_invitations");
  tap({"btn_allX", "LuckySeven"});
  pass(0.3);
  EXPECT_EQ(player().state<servers::GuildEvents>().all.size(), 3u) << "one answer for all of that guild";
  EXPECT_TRUE(shows("SixSails"));
  tap("title/btn_allX");
  pass(0.3);
  EXPECT_TRUE(player().state<servers::GuildEvents>().all.empty());
  EXPECT_TRUE(shows("@guild_none_invites"));
}

TEST_F(FindingAGuild, AnInvitationCanBeAcceptedWhileThousandsMoreAreLoading) {
  for (int i = 0; i < 2000; ++i) addGuildEvent(player(), 0, *all().find(i == 0 ? 4 : 5));
  servers().delay<P_CG_USER_GUILD_EVENT_LIST>(0.1);
  enter();
  tap("@guild_tab_invitations");
  tap(text::of("GUILD_INVITE", "IronRing"));
  tap("btn_join");
  waitUntil([this] { return own(); });
  EXPECT_EQ(own()->name, "IronRing");
}

TEST_F(FindingAGuild, SearchesByNameAndIsToldWhyItCannotJoin) {
  enter();
  tap("btn_tab_search");
  type("search/Input", "Nobody");
  tap("btn_search");
  EXPECT_TRUE(shows("@GUILD_SEARCH_NONE"));
  type("search/Input", "FullHouse");
  tap("btn_search");
  picture("guild_search");
  tap("btn_join");
  EXPECT_TRUE(shows("@GUILD_JOIN_FAIL"));
  type("search/Input", "IronRing");
  tap("btn_search");
  tap("btn_join");
  type("search/Input", "SixSails");
  tap("btn_search");
  all().find(2)->takesMembers = false;
  tap("btn_join");
  waitFor("@ERROR_JOIN_GUILD");
  EXPECT_EQ(servers().heard<P_CG_JOIN_GUILD>().size(), 1u);
  EXPECT_FALSE(own());
}

TEST_F(FindingAGuild, FoundsItsOwn) {
  enter();
  const int64_t gold = player().wallet.gold_value;
  tap("btn_create");
  picture("guild_founding");
  for (const auto& [name, complaint] :
       {std::pair{"A", "letters"}, {"A-b", "\"-\""}, {"Night Owls", "\"Space\""}}) {
    type("insert_nick/Input", name);
    tap("btn_ok_price");
    EXPECT_TRUE(shows(complaint)) << name;
    back();
  }
  type("insert_nick/Input", "NightOwls");
  hold("btn_ok_price", 0.3);
  tap("btn_ok");
  waitUntil([this] { return scene() == SCENE::SCENE_GUILD_AGIT; });
  EXPECT_TRUE(shows(text::of("GUILD_CREATE_COMPLETE", "NightOwls")));
  pass(0.5);
  picture("guild_founded");
  EXPECT_EQ(guildName(), "NightOwls");
  EXPECT_EQ(own()->notice, "Welcome to our guild!");
  EXPECT_EQ(own()->about, "We are new. Play with us!");
  EXPECT_EQ(gold - player().wallet.gold_value, 50'000);
}

TEST_F(FindingAGuild, AGuildServiceThatIsSecondsBehindStillWritesTheFirstNotice) {
  enter();
  tap("btn_create");
  type("insert_nick/Input", "NightOwls");
  const double known = servers().clock.now() + 4;
  for (const char* path : {"/guild/GuildUserInfo", "/guild/GuildInfo", "/guild/GuildNoticeWrite"})
    servers().replace(path, [=](const servers::WebRequest& request) {
      const bool isKnown = request.servers.clock.now() >= known;
      return isKnown ? servers::WebAnswer::all().at(path)(request)
                     : servers::failure(ResultType::ERROR_INVALID_GUILDKEY);
    });
  tap("btn_ok_price");
  tap("btn_ok");
  pass(1);
  EXPECT_FALSE(shows("@NONE_GUILD"));
  waitUntil([this] { return scene() == SCENE::SCENE_GUILD_AGIT; });
  EXPECT_EQ(own()->notice, "Welcome to our guild!");
  EXPECT_FALSE(shows("@ERROR_INVALID_GUILDKEY"));
  picture("guild_founded_late");
}

TEST_F(FindingAGuild, WhoFoundsOneIsItsMemberBeforeTheGuildServiceKnows) {
  enter();
  tap("btn_create");
  type("insert_nick/Input", "NightOwls");
  for (const char* question : {"/guild/GuildUserInfo", "/guild/GuildInfo"})
    servers().replace(question, [](const servers::WebRequest&) { return servers::success(); });
  tap("btn_ok_price");
  tap("btn_ok");
  pass(60);
  picture("guild_founded_before_the_service_knows");
  EXPECT_EQ(popups(), 0);
  EXPECT_EQ(global().OwnerInfo.guildSeq, own()->seq);
  servers().restore();
  waitUntil([] { return ::guild()._ownerInfo && ::guild()._ownerGuildInfo; }, 90);
  tap("@lobby_guild");
  waitUntil([this] { return scene() == SCENE::SCENE_GUILD_AGIT; });
}

TEST_F(FindingAGuild, WhoJoinsVisitsTheGuildBeforeItsServiceKnows) {
  enter();
  choose("LuckySeven");
  servers().replace("/guild/GuildUserInfo", [](const servers::WebRequest&) { return servers::success(); });
  for (const char* change : {"/guild/GuildMasterDelegation", "/guild/GuildBoardWrite"})
    servers().replace(change, [](const servers::WebRequest&) {
      return servers::failure(ResultType::ERROR_NOT_GUILD_MEMBER);
    });
  tap("btn_join");
  pass(5);
  for (int step = 0; step < 3; ++step) tap("guide/bg");
  EXPECT_EQ(popups(), 0);
  for (const char* wanted : {"@agit_leave", "btn_guild_mission/bg"}) {
    tap(wanted);
    EXPECT_TRUE(shows("@NONE_GUILD")) << wanted;
    pass(4);
  }
  tap("@agit_board");
  tap("@guild_write");
  type("Input", "Hello");
  tap("@guild_write_ok");
  EXPECT_TRUE(shows("@NONE_GUILD") && shows("Hello"));
  picture("guild_joined_before_the_service_knows");
  servers().restore();
  waitUntil([] { return ::guild()._ownerInfo.has_value(); }, 90);
}

TEST_F(FindingAGuild, WhoFetchesTheGoldFirstCanFoundOneAfterwards) {
  player().wallet.gold_value = 10;
  enter();
  tap("btn_create");
  type("insert_nick/Input", "FullHouse");
  const engine::Vec3 whileTyping = the("pop_create/moveObj").worldPosition();
  tap("btn_ok_price");
  tap("btn_ok");
  waitUntil([this] { return scene() != SCENE::SCENE_GUILD_CREATE; });
  while (popups() > 0) back();
  go(SCENE::SCENE_GUILD_CREATE);
  tap("btn_create");
  pass(1);
  picture("guild_founding_again");
  EXPECT_TRUE(canTap("btn_ok_price"));
  EXPECT_LT(the("pop_create/moveObj").worldPosition().y, whileTyping.y) << "nobody is typing now";
}

TEST_F(FindingAGuild, FitsInKorean) {
  language = "kr";
  enter();
  picture("guild_find_kr");
  tap("btn_tab_invite");
  picture("guild_invitations_kr");
  EXPECT_TRUE(shows("IronRing 길드가 초대했어요."));
  tap("btn_tab_search");
  picture("guild_search_kr");
  tap("btn_create");
  picture("guild_founding_kr");
}

TEST_F(FindingAGuild, ARefusedNameCostsNothing) {
  enter();
  const int64_t gold = global().WalletInfo.gold_value;
  servers().refuse<P_CG_CREATE_GUILD>(PACKET_ERROR_CODE::ERROR_CREATE_GUILD_NAME);
  tap("btn_create");
  type("insert_nick/Input", "Owls");
  tap("btn_ok_price");
  tap("btn_ok");
  waitFor("@ERROR_CREATE_GUILD_NAME");
  picture("guild_name_taken");
  EXPECT_EQ(global().WalletInfo.gold_value, gold);
  EXPECT_TRUE(canTap("btn_ok_price")) << "to try another name";
}

TEST_F(FindingAGuild, AListThatGrewTooLongIsToldWhereOneStands) {
  static const std::string tooMuch(33 << 20, ' ');
  servers().replace("/guild/GuildRecommendList", [](const servers::WebRequest&) {
    return servers::WebReply{.body = "{\"result\":0" + tooMuch + "}"};
  });
  enter();
  waitFor("@guild_list_unread");
  picture("guild_list_unread");
  servers().restore();
  choose("SixSails");
}

TEST_F(FindingAGuild, WhoSearchesWhileTheServiceIsDownIsTakenToTheLobby) {
  enter();
  servers().replace("/guild/GuildSearchByGuildName",
                    [](const servers::WebRequest&) { return servers::WebReply{.status = 500}; });
  tap("btn_tab_search");
  type("search/Input", "SixSails");
  tap("btn_search");
  waitFor("@UNKNOWN");
  waitUntil([this] { return scene() == SCENE::SCENE_LOBBY; });
}

TEST_F(FindingAGuild, WhoJoinsWhileTheServiceIsDownIsAMemberInTheLobby) {
  enter();
  choose("LuckySeven");
  servers().replace("/guild/GuildInfo",
                    [](const servers::WebRequest&) { return servers::WebReply{.status = 500}; });
  tap("btn_join");
  waitUntil([this] { return scene() == SCENE::SCENE_LOBBY; });
  pass(1);
  picture("guild_joined_unseen");
  EXPECT_EQ(guildName(), "LuckySeven");
  EXPECT_TRUE(GuildManager::IsGuildJoin());
  servers().restore();
  waitUntil([] { return ::guild()._ownerGuildInfo.has_value(); }, 90);
  tap("@lobby_guild");
  waitUntil([this] { return scene() == SCENE::SCENE_GUILD_AGIT; });
}

TEST_F(FindingAGuild, ALostConnectionFoundsNothing) {
  enter();
  const int64_t gold = player().wallet.gold_value;
  servers().delay<P_CG_CREATE_GUILD>(servers::Servers::forever);
  tap("btn_create");
  type("insert_nick/Input", "Owls");
  tap("btn_ok_price");
  tap("btn_ok");
  servers().cut();
  waitFor(connectionLost);
  picture("guild_connection_lost");
  tap("btn_ok");
  servers().restore();
  pass(1);
  EXPECT_FALSE(own());
  EXPECT_EQ(player().wallet.gold_value, gold);
}

}  // namespace
