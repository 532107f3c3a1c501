// Talking in the lobby and in a guild, with the servers in between.
#include "app/game_global.h"
#include "items/owned/mailbox.h"
#include "net/game/wire.h"
#include "net/messages/lobby_events.h"
#include "servers/guild.h"
#include "session/global_popups.h"
#include "society/chat/chat_manager.h"
#include "society/chat/megaphones.h"
#include "society/chat/test_chat.h"
#include "ui/chat_window.h"

namespace {

using servers::Service;

TEST_F(Chat, LinesGoToTheRoomAndComeBackToAll) {
  ChattingPlayer bob(servers(), Service::chat);
  bob.enter(room());
  tap("btn_chat");
  EXPECT_TRUE(shows("Room " + std::to_string(room())));
  say("Hello, everybody!");
  EXPECT_TRUE(shows("Hello, everybody!"));
  EXPECT_EQ(bob.client.next<P_HC_CHAT>().chatData, "Hello, everybody!");
  bob.say("Hi! Who wants to play?");
  waitFor("Who wants to play?");
  picture("chat_world");
  tap("btn_close");
  bob.say("Anybody?");
  waitFor("Anybody?");
  picture("chat_in_the_lobby");
}

TEST_F(Chat, OpensWithItsNewestLines) {
  tap("btn_chat");
  for (int i = 0; i < 20; ++i) ChatWindow::current()->AddChat("Line " + std::to_string(i));
  dragBy("outgame/lblContents", {0, 200});
  EXPECT_FALSE(shows("Line 19"));
  back();
  tap("btn_chat");
  EXPECT_TRUE(shows("Line 19"));
}

TEST_F(Chat, ItsLinesFollowAFingerThatBeginsBelowThem) {
  tap("btn_chat");
  for (int i = 0; i < 20; ++i) ChatWindow::current()->AddChat("Line " + std::to_string(i));
  const engine::Vec2 middle = sight::middleOf(the("chat_read/ground")), field = sight::middleOf(the("Input"));
  swipe(middle + (field - middle) * 0.67f, middle, 0);
  EXPECT_FALSE(shows("Line 19"));
  ChatWindow::current()->AddMegaPhone("Somebody has won the lottery!");
  pass(0.2);
  picture("chat_megaphone");
  EXPECT_TRUE(shows("Somebody has won the lottery!"));
}

TEST_F(Chat, WhoNeverStopsTalkingIsNotHeardForEver) {
  ChattingPlayer bob(servers(), servers::Service::chat);
  bob.enter(room());
  tap("btn_chat");
  for (int i = 1; i <= 200; ++i) bob.say("line " + std::to_string(i));
  pass(5);
  EXPECT_TRUE(shows("line 90"));
  EXPECT_FALSE(shows("line 91"));
  pass(60);
  bob.say("I am back");
  pass(0.5);
  EXPECT_TRUE(shows("I am back"));
}

TEST_F(Chat, AFourthLineWithinTenSecondsWaits) {
  tap("btn_chat");
  for (const char* line : {"one", "two", "three", "four"}) say(line);
  EXPECT_EQ(servers().heard<P_CH_CHAT>().size(), 3u);
  EXPECT_TRUE(shows("Please wait"));
  pass(10);
  say("four");
  EXPECT_EQ(servers().heard<P_CH_CHAT>().size(), 4u);
}

TEST_F(Chat, ComesBackAfterItsServerHasBeenAway) {
  servers().setAccepting(Service::chat, false);
  servers().cut(Service::chat);
  tap("btn_chat");
  say("Is anybody there?");
  EXPECT_TRUE(shows("Nobody heard you"));
  tap("btn_close");
  servers().setAccepting(Service::chat, true);
  const int64_t before = room();
  tap("btn_chat");
  pass(1);
  say("Now?");
  EXPECT_TRUE(shows("Now?"));
  EXPECT_EQ(room(), before);
}

TEST_F(Chat, ComesBackAtOnceToWhoSpeaksAfterALongOutage) {
  servers().setAccepting(Service::chat, false);
  servers().cut(Service::chat);
  tap("btn_chat");
  pass(1800);
  servers().setAccepting(Service::chat, true);
  say("Now?");
  pass(2);
  say("And now?");
  EXPECT_TRUE(shows("And now?"));
}

TEST_F(Chat, WhatWasSaidOnADeadLineIsSaidAgain) {
  tap("btn_chat");
  servers().replace([](servers::Connection&, const P_CH_CHAT&) {});
  say("Is anybody there?");
  EXPECT_FALSE(shows("Is anybody there?"));
  servers().restore();
  servers().cut(Service::chat);
  waitFor("Is anybody there?", 60);
  EXPECT_EQ(servers().heard<P_CH_CHAT>().size(), 2u);
}

TEST_F(Chat, WhatWasHeardIsNotSaidAgainForALineThatWasRefused) {
  tap("btn_chat");
  ChatManager::Instance().SendChat(std::string(1200, 'w'));
  servers().replace([](servers::Connection&, const P_CH_CHAT&) {});
  say("Nobody may hear this");
  servers().restore();
  say("Hello!");
  servers().cut(Service::chat);
  pass(60);
  EXPECT_EQ(servers().heard<P_CH_CHAT>().size(), 2u);
}

TEST_F(Chat, ChangesTheRoom) {
  tap("btn_chat");
  tap("btn_channel");
  EXPECT_TRUE(shows("Rooms 1 to 30"));
  picture("chat_change_room");
  const auto top = [this] { return the("ChangeRoomPopup/AnchorTop").worldPosition().y; };
  const float before = top();
  tap("ChangeRoomPopup/btn_ok");
  EXPECT_TRUE(shows("Please type a number."));
  type("insert/Input", "99");
  tap("ChangeRoomPopup/btn_ok");
  EXPECT_TRUE(shows("There is no such room."));
  tap("btn_channel");
  type("insert/Input", "12");
  EXPECT_NEAR(top(), before, 0.01);
  hold("ChangeRoomPopup/btn_ok", 0.3);
  EXPECT_TRUE(shows("Room 12"));
  back();
  EXPECT_FALSE(sees("COMMON_CHAT"));
}

TEST_F(Chat, ALineThatIsTooLongIsRefusedWhole) {
  std::string line;
  for (int i = 0; i < 400; ++i) line += "말";  // 1,200 bytes
  ChatManager::Instance().SendChat(line);
  EXPECT_TRUE(shows("too long"));
  EXPECT_TRUE(servers().heard<P_CH_CHAT>().empty());
}

// Each of them holds rooms of its own.
struct TwoChatServers : Chat {
  TwoChatServers() { startsByItself = false; }
  void SetUp() override {
    Chat::SetUp();
    servers().replace("/login/GetChatServerInfo", [this](const servers::WebRequest& request) {
      boost::json::array list;
      for (const auto& [id, first, language] :
           {std::tuple(4, 1, firstLanguage), std::tuple(9, 11, secondLanguage)}) {
        const boost::json::object rooms{
            {"startRoomID", first}, {"endRoomID", first + 9}, {"langType", language}};
        list.push_back(boost::json::object{{"serverID", id},
                                           {"authData", "key " + std::to_string(id)},
                                           {"address", servers::Servers::host},
                                           {"port", request.servers.port(Service::chat)},
                                           {"lstChannelInfo", boost::json::array{rooms}}});
      }
      return servers::success({{"lstChatServerInfo", list}});
    });
    start();
  }
  void moveTo(const char* room) {
    tap("btn_channel");
    type("insert/Input", room);
    tap("ChangeRoomPopup/btn_ok");
    pass(1);
  }
  const char *firstLanguage = "en", *secondLanguage = "kr";
  std::string key() { return servers().heard<P_CH_LOGIN>().back().authdata.str(); }
};

TEST_F(TwoChatServers, AreChangedOnTheWayToARoom) {
  EXPECT_EQ(key(), "key 4");
  tap("btn_chat");
  moveTo(" 15 ");
  EXPECT_EQ(key(), "key 9");
  EXPECT_TRUE(shows("Room 15"));
  say("Hello over there!");
  EXPECT_TRUE(shows("Hello over there!"));
}

TEST_F(TwoChatServers, AreChangedEvenIfTheFirstRefusesToLetGo) {
  servers().refuse<P_CH_LEAVE_ROOM>(PACKET_ERROR_CODE::ERROR_CHAT_LEAVE_ROOM);
  tap("btn_chat");
  moveTo("15");
  EXPECT_EQ(key(), "key 9");
  EXPECT_TRUE(shows("Room 15"));
}

struct TwoForeignChatServers : TwoChatServers {
  TwoForeignChatServers() { firstLanguage = "jp"; }
};

TEST_F(TwoForeignChatServers, GiveAPlaceToWhoAsksForARoom) {
  expectError("Cannot find serverID: 4");
  EXPECT_TRUE(servers().heard<P_CH_JOIN_ROOM>().empty());
  tap("btn_chat");
  moveTo("15");
  EXPECT_EQ(key(), "key 9");
  EXPECT_TRUE(shows("Room 15"));
}

struct ChatServerForAllOthers : TwoChatServers {
  ChatServerForAllOthers() {
    firstLanguage = "jp";
    secondLanguage = "empty";
  }
};

TEST_F(ChatServerForAllOthers, TakesWhoseLanguageHasNoRooms) {
  EXPECT_EQ(key(), "key 9");
  tap("btn_chat");
  say("Hello?");
  EXPECT_TRUE(shows("Hello?"));
}

struct ChatWithoutServers : Chat {
  ChatWithoutServers() { startsByItself = false; }
};

TEST_F(ChatWithoutServers, FindsThemLaterWhateverWasTypedMeanwhile) {
  servers().replace("/login/GetChatServerInfo", [](const servers::WebRequest&) {
    return servers::success({{"lstChatServerInfo", boost::json::array()}});
  });
  start();
  tap("btn_chat");
  tap("btn_channel");
  type("insert/Input", "5");
  tap("ChangeRoomPopup/btn_ok");
  EXPECT_TRUE(shows("There is no such room."));
  tap("btn_close");
  servers().restore();
  tap("btn_chat");
  pass(1);
  say("Now?");
  EXPECT_TRUE(shows("Now?"));
}

// What others write or are called is only ever text.
TEST_F(Chat, MarkupAndLengthBreakNothing) {
  ChattingPlayer bob(servers(), Service::chat);
  bob.enter(room());
  tap("btn_chat");
  servers().signIn("bob").userInfo.nickName = "[ff0000]B[-]ob\n\x02";
  bob.say("[ff[-]0000]red [b]and\nnew" + std::string(900, 'w'));
  pass(1);
  EXPECT_TRUE(shows("Bob : red"));
  picture("chat_wild_text");
}

TEST_F(Chat, AHiddenWordPaysOnce) {
  const int32_t before = mailbox().GetMailDefaultCount();
  tap("btn_chat");
  say("dice of plenty");
  EXPECT_TRUE(shows("You found the hidden word!"));
  EXPECT_EQ(mailbox().GetMailDefaultCount(), before + 1);
  say("dice of plenty");
  EXPECT_TRUE(shows("@s2342"));
  say("Dice of plenty");
  EXPECT_EQ(servers().heard<P_CG_USE_CHAT_EVENT>().size(), 1u);
  EXPECT_EQ(servers().heard<P_CH_CHAT>().size(), 3u) << "they are lines like any other";
}

struct ChatInKorean : Chat {
  ChatInKorean() { language = "kr"; }
};
TEST_F(ChatInKorean, ItsTextsFit) {
  AlertChinaGameRemainTime5();
  announceAchievement(R"({"arg1":1,"arg2":3,"nick_name":"Bob"})");
  pass(0.8);
  picture("chat_kr_play_time");
  EXPECT_FALSE(shows("Bob 님")) << "one after the other";
  waitFor("Bob 님");
  pass(0.8);
  picture("chat_kr_achievement");
  pass(4);
  tap("btn_chat");
  say("안녕하세요!");
  tap("btn_channel");
  picture("chat_kr_room");
  back();
  tap("btn_guild");
  picture("chat_kr_guild");
  back();
}

struct NewcomersChat : Chat {
  NewcomersChat() { account = servers::AccountKind::newPlayer; }
};

TEST_F(NewcomersChat, OpensWithALevel) {
  tap("btn_chat");
  say("Hello?");
  EXPECT_TRUE(shows("You can write here from level")) << "unless everybody may";
  EXPECT_TRUE(servers().heard<P_CH_CHAT>().empty());
  tap("btn_guild");
  EXPECT_TRUE(shows("Join a guild"));
}

struct GuildChat : Chat {
  GuildChat() { startsByItself = false; }
  void SetUp() override {
    Chat::SetUp();
    foundGuild();
    start();
  }
  void foundGuild() {
    servers::Guilds& all = servers::guilds(servers());
    all.leave(*all.of(player()), player());
    EXPECT_EQ(all.found("Owls", player()).seq, 7);
  }
};

TEST_F(GuildChat, IsHeardByItsMembersAlone) {
  std::optional<ChattingPlayer> bob;
  bob.emplace(servers(), Service::guildChat, 7);
  bob->sayToGuild("Raid tonight?");
  waitFor("Raid tonight?");
  pass(0.5);
  picture("chat_guild_notice");
  bob->sayToGuild("The raid begins in ten minutes, so come in time, all of you, and bring your best cards!");
  waitFor("The raid begins");
  pass(0.5);
  picture("chat_long_guild_notice");
  tap("NoticeGuild/bg");
  say("Yes!");
  EXPECT_TRUE(shows("Yes!"));
  EXPECT_TRUE(shows("Bob is online."));
  picture("chat_guild");
  EXPECT_TRUE(servers().heard<P_CH_CHAT>().empty());
  servers().signIn("bob").userInfo.guildSeq = 0;
  bob->sayToGuild("I have left, and still talk!");
  pass(0.5);
  EXPECT_FALSE(shows("I have left"));
  bob.reset();
  pass(0.5);
  EXPECT_FALSE(shows("Bob has gone offline."));
}

struct SeveralGuildChatServers : GuildChat {
  void SetUp() override {
    Chat::SetUp();
    foundGuild();
  }
  // Each is known by its `authData`; "away" is out of reach.
  void startWith(std::vector<std::string> names) {
    servers().replace("/login/GetGuildChatServerInfo", [names](const servers::WebRequest& request) {
      boost::json::array list;
      for (const std::string& name : names)
        list.push_back(
            boost::json::object{{"serverID", std::ssize(list) + 1},
                                {"authData", name},
                                {"address", servers::Servers::host},
                                {"port", name == "away" ? 1 : request.servers.port(Service::guildChat)}});
      return servers::success({{"lstChatServerInfo", list}});
    });
    start();
  }
};

TEST_F(SeveralGuildChatServers, AreTriedOneAfterAnother) {
  servers().replace([](servers::Connection& connection, const P_CH_GUILD_LOGIN& login) {
    if (login.authdata.str() == "full") return connection.refuse(PACKET_ERROR_CODE::ERROR_OVER_MAX_USERS);
    connection.send(P_HC_GUILD_LOGIN());
  });
  servers().replace([](servers::Connection& connection, const P_CH_GUILD_JOIN_ROOM& request) {
    P_HC_JOIN_ROOM joined;
    joined.roomID = request.roomID;
    connection.send(joined);
  });
  startWith({"full", "away", "open"});
  for (int visit = 0; visit < 3; ++visit) {
    tap("btn_chat");
    pass(1);
    tap("btn_close");
  }
  EXPECT_EQ(servers().heard<P_CH_GUILD_LOGIN>().back().authdata.str(), "open");
  tap("btn_chat");
  tap("btn_guild");
  EXPECT_TRUE(shows("You are in your guild's chat."));
}

TEST_F(SeveralGuildChatServers, ANoticeLeadsFromTheLostOneToTheOther) {
  startWith({"one", "other"});
  const auto last = [this] { return servers().heard<P_CH_GUILD_LOGIN>().back().authdata.str(); };
  ChattingPlayer bob(servers(), Service::guildChat, 7);
  const std::string lost = servers().heard<P_CH_GUILD_LOGIN>().front().authdata.str();
  bob.sayToGuild("Raid tonight?");
  waitFor("Raid tonight?");
  for (servers::Connection* connection : servers().connections(Service::guildChat)) connection->close();
  waitUntil([] { return !net::isConnected(net::Line::guildChat); });
  tap("NoticeGuild/bg");
  pass(1);
  EXPECT_TRUE(net::isConnected(net::Line::guildChat));
  EXPECT_NE(last(), lost);
}

TEST_F(GuildChat, EndsForWhoIsRemoved) {
  P_HC_GUILD_NOTIFICATION_BANISH news;
  for (const auto& [who, nickName] : {std::pair<int64_t, const char*>{5, "Eve"}, {player().id, "Ann"}}) {
    EXPECT_TRUE(net::isConnected(net::Line::guildChat));
    news.accountSeq = who;
    news.nickName = nickName;
    for (servers::Connection* to : servers().connections(Service::guildChat)) to->send(news);
    pass(0.5);
    EXPECT_TRUE(shows(std::string(nickName) + " was removed"));
  }
  EXPECT_FALSE(net::isConnected(net::Line::guildChat));
  EXPECT_EQ(global().OwnerInfo.guildSeq, 0);
}

TEST_F(Chat, NamesItsRoomAfterAMatchThatWasLeftForAnotherScreen) {
  global().currentScene = SCENE_GAME;
  go(SCENE_CHARACTER);
  ChatWindow::current()->Show(false);
  pass(1);
  picture("chat_after_a_match");
  EXPECT_EQ(textOf("btns/btn_channel"), "Room " + std::to_string(room()));
}

TEST_F(Chat, KeepsTheBackKeyWhereverThePlayerIsLed) {
  tap("btn_chat");
  global().ChangeScene(SCENE_SHOP);
  pass(1);
  EXPECT_TRUE(sees("COMMON_CHAT/Input"));
  back();
  pass(0.5);
  EXPECT_FALSE(sees("COMMON_CHAT/Input"));
  EXPECT_EQ(scene(), SCENE_SHOP);
}

}  // namespace
