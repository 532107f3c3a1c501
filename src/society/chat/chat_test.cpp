// Talking in the lobby, in a guild and in a match, with the servers in between.
#include "net/messages/chat.h"

#include "app/game_global.h"
#include "collection/cards/card_alert_args.h"
#include "core/deployment.h"
#include "core/file_util_ex.h"
#include "items/owned/account_updates.h"
#include "items/owned/inventory.h"
#include "items/reward_toasts.h"
#include "match/script/test_script.h"
#include "net/game/wire.h"
#include "net/messages/lobby.h"
#include "net/messages/lobby_events.h"
#include "servers/test_client.h"
#include "session/global_popups.h"
#include "society/chat/chat_manager.h"
#include "society/chat/megaphones.h"
#include "testing/playing.h"
#include "ui/bundle_notice.h"
#include "ui/chat_window.h"
#include "ui/popup_info.h"
#include "ui/popup_manager.h"
#include "ui/popup_types.h"

namespace {

using servers::Service;
using testing::ElementsAre;
using testing::HasSubstr;

// Another player at the chat servers.
struct Other {
  Other(servers::Servers& servers, Service service, int64_t guildSeq = 0) : client(servers, service) {
    servers::Player& player = servers.signIn("bob");
    player.userInfo.nickName = "Bob";
    player.userInfo.guildSeq = guildSeq;
    client.next<P_HC_CONNECT_OK>();
    if (service == Service::chat) {
      P_CH_LOGIN login;
      login.accountSeq = player.id, login.checkSum = player.checkSum;
      client.ask<P_HC_LOGIN>(login);
    } else {
      P_CH_GUILD_LOGIN login;
      login.accountSeq = player.id, login.checkSum = player.checkSum, login.guildSeq = guildSeq;
      client.ask<P_HC_GUILD_LOGIN>(login);
      P_CH_GUILD_JOIN_ROOM join;
      join.roomID = guildSeq;
      client.ask<P_HC_JOIN_ROOM>(join);
    }
  }
  void enter(int64_t room) {
    P_CH_JOIN_ROOM join;
    join.roomID = room;
    client.ask<P_HC_JOIN_ROOM>(join);
  }
  void say(const std::string& text) {
    P_CH_CHAT line;
    line.chatData = text;
    client.send(line);
  }
  void sayToGuild(const std::string& text) {
    P_CH_GUILD_CHAT line;
    line.chatData = text;
    client.send(line);
  }
  servers::TestClient client;
};

struct Chat : Playing {
  int64_t room() { return servers().heard<P_CH_JOIN_ROOM>().back().roomID; }
  void say(std::string_view text) { type("COMMON_CHAT/Input", text), press(engine::Key::enter); }
};

TEST_F(Chat, LinesGoToTheRoomAndComeBackToAll) {
  Other bob(servers(), Service::chat);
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

TEST_F(Chat, AFourthLineWithinTenSecondsWaits) {
  tap("btn_chat");
  for (const char* line : {"one", "two", "three", "four"}) say(line);
  EXPECT_EQ(servers().heard<P_CH_CHAT>().size(), 3u);
  EXPECT_TRUE(shows("Please wait"));
  pass(10), say("four");
  EXPECT_EQ(servers().heard<P_CH_CHAT>().size(), 4u);
}

TEST_F(Chat, ComesBackAfterItsServerHasBeenAway) {
  servers().setAccepting(Service::chat, false), servers().cut(Service::chat);
  tap("btn_chat"), say("Is anybody there?");
  EXPECT_TRUE(shows("Nobody heard you"));
  tap("btn_close");
  servers().setAccepting(Service::chat, true);
  const int64_t before = room();
  tap("btn_chat"), pass(1), say("Now?");
  EXPECT_TRUE(shows("Now?"));
  EXPECT_EQ(room(), before);
}

TEST_F(Chat, ChangesTheRoom) {
  tap("btn_chat"), tap("btn_channel");
  EXPECT_TRUE(shows("Rooms 1 to 30"));
  picture("chat_change_room");
  const auto top = [this] { return the("ChangeRoomPopup/AnchorTop").worldPosition().y; };
  const float before = top();
  tap("ChangeRoomPopup/btn_ok");
  EXPECT_TRUE(shows("Please type a number."));
  type("insert/Input", "99"), tap("ChangeRoomPopup/btn_ok");
  EXPECT_TRUE(shows("There is no such room."));
  tap("btn_channel"), type("insert/Input", "12");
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
      for (const auto& [id, first, language] : {std::tuple(4, 1, firstLanguage), std::tuple(9, 11, "kr")}) {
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
    tap("btn_channel"), type("insert/Input", room), tap("ChangeRoomPopup/btn_ok"), pass(1);
  }
  const char* firstLanguage = "en";
  std::string key() { return servers().heard<P_CH_LOGIN>().back().authdata.str(); }
};

TEST_F(TwoChatServers, AreChangedOnTheWayToARoom) {
  EXPECT_EQ(key(), "key 4");
  tap("btn_chat"), moveTo(" 15 ");
  EXPECT_EQ(key(), "key 9");
  EXPECT_TRUE(shows("Room 15"));
  say("Hello over there!");
  EXPECT_TRUE(shows("Hello over there!"));
}

TEST_F(TwoChatServers, AreChangedEvenIfTheFirstRefusesToLetGo) {
  servers().refuse<P_CH_LEAVE_ROOM>(PACKET_ERROR_CODE::ERROR_CHAT_LEAVE_ROOM);
  tap("btn_chat"), moveTo("15");
  EXPECT_EQ(key(), "key 9");
  EXPECT_TRUE(shows("Room 15"));
}

struct TwoForeignChatServers : TwoChatServers {
  TwoForeignChatServers() { firstLanguage = "jp"; }
};

TEST_F(TwoForeignChatServers, GiveAPlaceToWhoAsksForARoom) {
  expectError("Cannot find serverID: 4");
  EXPECT_TRUE(servers().heard<P_CH_JOIN_ROOM>().empty());
  tap("btn_chat"), moveTo("15");
  EXPECT_EQ(key(), "key 9");
  EXPECT_TRUE(shows("Room 15"));
}

// What others write or are called is only ever text.
TEST_F(Chat, MarkupAndLengthBreakNothing) {
  Other bob(servers(), Service::chat);
  bob.enter(room());
  tap("btn_chat");
  servers().signIn("bob").userInfo.nickName = "[ff0000]B[-]ob\n\x02";
  bob.say("[ff[-]0000]red [b]and\nnew" + std::string(900, 'w'));
  pass(1);
  EXPECT_TRUE(shows("Bob  : red"));
  picture("chat_wild_text");
}

TEST_F(Chat, AMegaphoneSlidesOverTheScreen) {
  Other bob(servers(), Service::chat);
  P_CH_USER_MEGAPHONE call;
  for (const char* text :
       {"4|||Bob|||3^^^0^^^5000^^^lottery_toast_winner^^^lottery_toast_reward", "3|||[ff0000]Bob|||dummy",
        "5|||Bob|||3^^^0^^^1^^^70000^^^auction_toast_winner^^^auction_toast_reward"}) {
    call.chatData = text;
    bob.client.send(call), pass(1);
  }
  waitFor("Bob has won ten master matches"), pass(1);
  picture("chat_megaphone");
  pass(8);
  EXPECT_FALSE(sees("COMMON_POPUP_TOAST_TENTEN") || sees("COMMON_POPUP_TOAST_LOTTERY"));
  tap("btn_chat");
  picture("chat_news");
}

// Anybody may send anything: what looks like the operators' own words must be a text of the game, and say
// whose news it is.
TEST_F(Chat, AMegaphoneSpeaksForNobodyElse) {
  Other bob(servers(), Service::chat);
  tap("btn_chat");
  constexpr auto nothing = "";
  const std::pair<const char*, const char*> lines[] = {
      {R"(2|||Bob|||{"mission_type":"MT_DAILY","mission_megaphone":"\u005bFF0000]Closed\nnow"})", nothing},
      {"4|||Bob|||3^^^0^^^5000^^^Closed now^^^Closed now", nothing},
      {"4|||Closed|||3^^^0^^^5000^^^lottery_toast_winner^^^Chat_Type_Notice_ID", nothing},
      {"4|||Bob|||3^^^0^^^5000^^^s1967^^^lottery_toast_reward", "Bob"},
      {"2|||Bob|||{", nothing},
      {"4|||Bob|||x", nothing},
      {R"(2|||Bob|||{"mission_type":"MT_DAILY","mission_megaphone":"mission_ranked_win_news",)"
       R"("mission_desc":"\u005bFF0000]x"})",
       "News: Bob has won ten ranked matches!"},
      {"1|||Closed|||Chat_Type_Notice_ID", "News: Closed: Chat_Type_Notice_ID"},
      {"1|||Bob|||s1967", "News: Bob: This account is blocked."},
      {"1|||o|||Log in again", "News: o: Log in again"},
      {"1|||Bob|||wide{0,1000}", "News: Bob: wide{0,1000}"}};
  P_CH_USER_MEGAPHONE call;
  for (const auto& [text, line] : lines) {
    call.chatData = text;
    bob.client.send(call), pass(1);
    EXPECT_TRUE(line == nothing || shows(line)) << line;
    EXPECT_FALSE(shows("Notice:") || shows("Closed now") || sees("COMMON_POPUP_TOAST_LOTTERY")) << text;
  }
  call.chatData = "4|||Bob|||3^^^0^^^5000^^^lottery_toast_winner^^^lottery_toast_reward^^^Closed now";
  bob.client.send(call), waitFor("Bob drew the main prize!");
  EXPECT_TRUE(FileUtilEx::List("Exceptions").empty());
  picture("chat_false_news");
}

TEST_F(Chat, AHiddenWordPaysOnce) {
  tap("btn_chat"), say("dice of plenty");
  EXPECT_TRUE(shows("You found the hidden word!"));
  say("dice of plenty");
  EXPECT_TRUE(shows("You have had the present"));
  say("Dice of plenty");
  EXPECT_EQ(servers().heard<P_CG_USE_CHAT_EVENT>().size(), 1u);
  EXPECT_EQ(servers().heard<P_CH_CHAT>().size(), 3u) << "they are lines like any other";
}

struct Notices : Chat {
  void tell(const std::string& json) {
    P_GC_NOTICE_CHAT notice;
    notice.chatData = json;
    player().send(notice), pass(0.5);
  }
};

TEST_F(Notices, ReachThoseWhomTheyConcern) {
  const std::string own = std::to_string(player().id);
  int number = 0;
  for (const auto& [head, isShown] :
       std::vector<std::pair<std::string, bool>>{{R"("uid":0,"market":"0")", true},
                                                 {R"("uid":)" + own + R"(,"market":"0,2")", true},
                                                 {R"("uid":5,"market":"0")", false},
                                                 {R"("market":"2,5")", false},
                                                 {R"("market":"2,1","EN":1)", true},
                                                 {R"("market":"1,")", true},
                                                 {R"("market":"0","KO":1)", false},
                                                 {R"("market":"0","KO":2)", true}}) {
    const std::string text = "News no. " + std::to_string(++number);
    tell("{" + head + R"(,"type":"top","rare":")" + text + "\"}");
    EXPECT_EQ(bool(shows(text)), isShown) << head;
    if (number == 2) EXPECT_TRUE(shows("★" + text)), picture("chat_notice");
  }
  tell(R"({"market":"0","key":"s1934","arg1":"local|2026-06-17 09:05:00"})");
  EXPECT_TRUE(shows("Rooms 1 to 09:05"));
  tell(R"({"market":"0","key":"s1934","arg1":"local|21:30"})");
  EXPECT_TRUE(shows("Rooms 1 to 21:30"));
  expectError("OnNoticeChat Exception"), tell("no notice");
  expectError("OnNoticeChat Exception"), tell(R"({"rare":"no market"})");
  EXPECT_FALSE(shows("no market"));
}

TEST_F(Notices, NewContentAsksForARestartBetweenTwoThings) {
  servers().replace("/version/aos", [](const servers::WebRequest&) {
    return servers::WebReply{.body = R"({"client_version":"1.0","live":{"patch_version":999}})"};
  });
  deployment().game_cdn = servers().address();
  holdBundleNotice();
  tell(R"({"market":"0","mode":"bundle","rare":"A new map is here!"})"), pass(1);
  EXPECT_FALSE(shows("A new map is here!"));
  go(SCENE_SHOP);
  waitFor("A new map is here!");
  picture("chat_new_content");
}

TEST_F(Chat, TellsOfAchievementsOneAfterAnother) {
  Other bob(servers(), Service::chat);
  P_HC_NEW_MEGAPHONE call;
  for (const char* json : {R"({"arg1":1,"arg2":3,"nick_name":"Bob","string_key":""})",
                           R"({"arg1":2,"arg2":2,"nick_name":"[ff0000]Cleo","string_key":""})", "nonsense"}) {
    call.json = json;
    for (servers::Connection* to : servers().connections(Service::chat)) to->send(call);
  }
  waitFor("Bob"), pass(0.8), picture("chat_achievement_1");
  EXPECT_TRUE(shows(" now has "));
  waitFor("Cleo"), pass(0.8), picture("chat_achievement_2");
  EXPECT_TRUE(shows("The book of characters"));
  pass(8);
  EXPECT_FALSE(sees("COMMON_POPUP_TOAST_MEGAPHONE"));
}

// Says which of the toasts, named from above, does not hang below the one before it.
std::string coveredToast(Playing& player, std::initializer_list<const char*> plates) {
  float edge = std::numeric_limits<float>::max();
  for (const char* name : plates) {
    const auto corners = player.the(name).get<widget::Widget>()->worldCorners();
    if (corners[1].y > edge) return name;
    edge = corners[0].y;
  }
  return {};
}
const PrizeNews mainPrize{.winnerLine = "Bob drew the main prize!",
                          .prizeLine = "5,000 dice points",
                          .prize = {.reward_ItemType = 3, .reward_iteminfo_value = 5000}};

TEST_F(Chat, NewsHangBelowOtherToasts) {
  PopupManager::ShowToast("All rewards are in the mailbox.");
  util::ShowRewardToast("item_info_bonus", mainPrize.prize);
  announceLotteryWin(mainPrize);
  WALLET_INFO before = global().WalletInfo;
  before.mileage_value -= 5;
  NetworkProcess::OpenToastLuxury(before);
  pass(0.8), picture("chat_four_toasts");
  EXPECT_EQ(coveredToast(*this, {"pivot/common/bg", "LOBBY_POPUP_MISSION_REWARD/AnchorTop/pivot/bg",
                                 "COMMON_POPUP_TOAST_LOTTERY/AnchorTop/pivot/bg", "PivotAni/bg"}),
            "");
}

TEST_F(Chat, TheOwnAchievementWaitsUntilItsResultIsClosed) {
  const auto card = inventory()._skillCardList.back();
  open({.popupType = PopupType::SKILLCARD_ENCHANT_COMPLETE,
        .arg =
            SkillEnchantResultArg{card->UserItemSkill(), card, "Higher tolls", "Your tolls are 5% higher."}});
  const std::string own = player().userInfo.nickName.str();
  for (const std::string& name : {own, std::string("Bob"), std::string("Cleo")})
    announceAchievement(R"({"arg1":2,"arg2":2,"nick_name":")" + name + R"("})");
  waitFor("by Bob"), waitFor("by Cleo"), pass(6);
  EXPECT_FALSE(shows("by " + own));
  tap("btn_ok"), waitFor("by " + own);
}

TEST_F(Chat, WarnsBeforeTheDaysPlayTimeIsOver) {
  AlertChinaGameRemainTime30();
  pass(0.6), picture("chat_play_time");
  EXPECT_TRUE(sees("COMMON_POPUP_TOAST_SHUTDOWN"));
  pass(3);
  EXPECT_FALSE(sees("COMMON_POPUP_TOAST_SHUTDOWN"));
}

struct NewsInAMatch : ScriptedMatch {};
TEST_F(NewsInAMatch, SlidesOverTheBoardToo) {
  begin();
  PopupManager::ShowToast("The highest bid wins.");
  announceLotteryWin(mainPrize);
  pass(1), picture("chat_match_lottery");
  EXPECT_TRUE(shown("COMMON_POPUP_TOAST_LOTTERY"));
  announceTenWins("Bob has won ten master matches in a row!");
  pass(4), picture("chat_match_ten_wins");
  EXPECT_TRUE(shown("COMMON_POPUP_TOAST_TENTEN"));
  pass(6);
  EXPECT_FALSE(shown("COMMON_POPUP_TOAST_LOTTERY") || shown("COMMON_POPUP_TOAST_TENTEN"));
}

struct ChatInKorean : Chat {
  ChatInKorean() { language = "kr"; }
};
TEST_F(ChatInKorean, ItsTextsFit) {
  AlertChinaGameRemainTime5(), announceAchievement(R"({"arg1":1,"arg2":3,"nick_name":"Bob"})");
  pass(0.8), picture("chat_kr_play_time");
  EXPECT_FALSE(shows("Bob 님")) << "one after the other";
  waitFor("Bob 님"), pass(0.8), picture("chat_kr_achievement"), pass(4);
  tap("btn_chat"), say("안녕하세요!"), tap("btn_channel"), picture("chat_kr_room"), back();
  tap("btn_guild"), picture("chat_kr_guild"), back();
}

struct NewcomersChat : Chat {
  NewcomersChat() { account = servers::AccountKind::newPlayer; }
};

TEST_F(NewcomersChat, OpensWithALevel) {
  tap("btn_chat"), say("Hello?");
  EXPECT_TRUE(shows("You can write here from level")) << "unless everybody may";
  EXPECT_TRUE(servers().heard<P_CH_CHAT>().empty());
  tap("btn_guild");
  EXPECT_TRUE(shows("Join a guild"));
}

struct GuildChat : Chat {
  GuildChat() { startsByItself = false; }
  void SetUp() override {
    Chat::SetUp();
    player().userInfo.guildSeq = 7, player().userInfo.guildName = "Owls";
    start();
  }
};

TEST_F(GuildChat, IsHeardByItsMembersAlone) {
  Other bob(servers(), Service::guildChat, 7);
  bob.sayToGuild("Raid tonight?");
  waitFor("Raid tonight?"), pass(0.5);
  picture("chat_guild_notice");
  bob.sayToGuild("The raid begins in ten minutes, so come in time, all of you, and bring your best cards!");
  waitFor("The raid begins"), pass(0.5), picture("chat_long_guild_notice");
  tap("NoticeGuild/bg"), say("Yes!");
  EXPECT_TRUE(shows("Yes!"));
  EXPECT_TRUE(shows("Bob is online."));
  picture("chat_guild");
  EXPECT_TRUE(servers().heard<P_CH_CHAT>().empty());
}

TEST_F(GuildChat, EndsForWhoIsRemoved) {
  P_HC_GUILD_NOTIFICATION_BANISH news;
  for (const auto& [who, nickName] : {std::pair<int64_t, const char*>{5, "Eve"}, {player().id, "Ann"}}) {
    EXPECT_TRUE(net::isConnected(net::Line::guildChat));
    news.accountSeq = who, news.nickName = nickName;
    for (servers::Connection* to : servers().connections(Service::guildChat)) to->send(news);
    pass(0.5);
    EXPECT_TRUE(shows(std::string(nickName) + " was removed"));
  }
  EXPECT_FALSE(net::isConnected(net::Line::guildChat));
  EXPECT_EQ(global().OwnerInfo.guildSeq, 0);
}

}  // namespace
