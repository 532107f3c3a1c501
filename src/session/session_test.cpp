// What the player sees of the connection: the overlay, the server's refusals, the popups of a lost
// connection.
#include "app/game_global.h"
#include "app/profile_notice.h"
#include "core/time_manager.h"
#include "net/game/error_names.h"
#include "net/game/test_wire.h"
#include "net/messages/chat.h"
#include "net/messages/errors.h"
#include "net/messages/login.h"
#include "platform/sdk/auth.h"
#include "session/disconnect.h"
#include "session/keep_alive.h"
#include "testing/log_watch.h"
#include "text/string_manager.h"
#include "ui/gui_manager.h"
#include "ui/message_dialogs.h"
#include "ui/replies.h"
#include "ui/yes_no_dialog.h"
#include "widgets/label.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using CODE = PACKET_ERROR_CODE;
using SCENE = GameGlobal::SCENE;

constexpr auto lost = "The connection was lost.";

struct Session : WireTest {
  Session() {
    StringManager::Instance().LoadData("en", true);
    global().currentScene = SCENE::SCENE_LOBBY;
    global().account_Seq = 7;
    Tessly::Auth::Login(Tessly::Auth::AuthType::GUEST, [](const Tessly::Result&) {});
    global().ip = "127.0.0.1";
    global().port = server.port;
    greeted();
  }

  void greeted() {
    connect();
    serverSends(P_GC_SERVER_TIME());
  }
  void refuse(int32_t code, int32_t value = 0, bool isLock = false) {
    P_GC_ERROR error;
    error.errorCode = code, error.errorValue = value, error.isLock = isLock;
    serverSends(error);
  }

  std::string shown() {
    std::string texts;
    for (const auto& root : world.roots())
      for (const auto& label : root->allInChildren<widget::Label>()) texts += label->text() + "\n";
    return texts;
  }
  bool showsOverlay() { return world.find("COMMON_POPUP_WAITING_LOCK_PACKET").alive(); }
  void pressOk() { world.findComponent<POPUP_common_popup_resize_ok>()->OnButton_btn_ok(); }
  POPUP_common_popup_resize_yes_no& question() {
    return *world.findComponent<POPUP_common_popup_resize_yes_no>();
  }
  bool restarts() {
    world.frame(0);
    return world.sceneName() == "scene_clear";
  }
};

TEST_F(Session, ALockedRequestShowsTheOverlayUntilItsReply) {
  net::send(P_CG_CHECK_NICKNAME()), net::send(P_CG_SERVER_TIME());
  EXPECT_THAT(requestIds(), ElementsAre(P_CG_CHECK_NICKNAME::ID));
  EXPECT_TRUE(showsOverlay() && global().IsLockPacket());

  auto& ear = engine::Object::create("ear").add<engine::Component>();
  on<P_GC_CHECK_NICKNAME>(ear, [](const P_GC_CHECK_NICKNAME&) {});
  serverSends(P_GC_CHECK_NICKNAME());
  EXPECT_THAT(requestIds(), ElementsAre(P_CG_SERVER_TIME::ID));
  EXPECT_FALSE(showsOverlay() || global().IsLockPacket());
}

TEST_F(Session, AServerThatFailsEndsInThePopupWithNoLockLeft) {
  expectError("the server sent a message of");
  const auto sendSize = [&](uint32_t size) {
    const uint32_t header[] = {size, P_GC_CHECK_NICKNAME::ID, 0};
    server.send({reinterpret_cast<const uint8_t*>(header), sizeof header});
  };
  const std::pair<const char*, std::function<void()>> failures[] = {
      {"(5)(-89991)", [&] { pass(NetworkManager::answerTimeOut); }},
      {"(5)(-90001)", [&] { sendSize(100), server.hangUp(); }},
      {"(5)(-89995)", [&] { server.abort(); }},
      {"(5)(-89990)", [&] { sendSize(0); }},
      {"(5)(-89990)", [&] { sendSize(7); }},
      {"(5)(-89990)", [&] { sendSize(1u << 31); }}};
  for (const auto& [numbers, fail] : failures) {
    net::send(P_CG_CHECK_NICKNAME()), net::send(P_CG_CHECK_NICKNAME());
    ASSERT_EQ(requests().size(), 1u);
    ASSERT_TRUE(showsOverlay());
    fail();
    untilDisconnected();
    EXPECT_THAT(shown(), HasSubstr(std::string(lost) + "\n(:10024)" + numbers));
    EXPECT_FALSE(showsOverlay() || global().IsLockPacket() || wire.isLocked()) << numbers;
    NetworkProcess::DoDisconnect();
    GUIManager::Instance()->ClearAlwaysOnTop();
    greeted();
  }
}

TEST_F(Session, EachRefusalIsToldItsWay) {
  const struct {
    int32_t code, value;
    const char* text;  // none: nothing is shown
    bool isFatal, unlocks;
    int32_t scene = SCENE::SCENE_SHOP;
  } cases[] = {
      {CODE::ERROR_PACKET_VERSION, 3, "Please update it.(3)", true, false},
      {CODE::ERROR_USE_FREE_CHARGE, -2, "is ready yet.(-2)", false, false},
      {-77, 0, "Error -77(0)", false, false},
      {CODE::ERROR_RECEIVE_MAIL, -600, "no room for another pet", false, false},
      {CODE::ERROR_RECEIVE_MAIL, -1, "could not be taken.(-1)", true, false},
      {CODE::ERROR_BUY_GACHA_MALL, 0, "did not go through", true, false},
      {CODE::ERROR_MIX_SKILLCARD, 0, "could not be combined.\n", false, false},
      {CODE::ERROR_RESELL_GOODS, 0, "could not be sold.(0)", false, false},
      {CODE::ERROR_RECEIVE_MISSION_REWARD, -10, "badge tickets", false, false},
      {CODE::ERROR_RECEIVE_MISSION_REWARD, -1, "could not be given.(-1)", false, true},
      {CODE::ERROR_MASTERY_REWARD, 0, nullptr, false, true},
      {CODE::ERROR_TOURNAMENT_GET_OPPONENT, 0, nullptr, false, false},
      {CODE::ERROR_TOURNAMENT_GET_OPPONENT, 0, "Your opponent", false, false, SCENE::SCENE_TOURNAMENT_ROOM},
      {CODE::ERROR_PLAYBOX_OPEN, 3, "could not be opened.(3)", false, false},
      {CODE::ERROR_GUILD_DISPATCH_SEND, -22, "rewards have changed", false, false},
      {CODE::ERROR_LEAVE_GUILD, 0, "try again later", false, false},
      {CODE::ERROR_ANOTHER_CLIENT_LOGIN, 0, "another device", false, true},
      {CODE::ERROR_USER_SHUTDOWN, 99, "at this time.(99)", false, true}};
  for (const auto& [code, value, text, isFatal, unlocks, scene] : cases) {
    SCOPED_TRACE(std::to_string(code) + " " + std::to_string(value));
    global().currentScene = scene;
    net::send(P_CG_CHECK_NICKNAME());
    requests();
    refuse(code, value);
    for (int frame = 0; frame < 4; ++frame) world.frame(0);  // a guest is logged out first
    if (text)
      EXPECT_THAT(shown(), HasSubstr(text));
    else
      EXPECT_THAT(shown(), IsEmpty());
    EXPECT_EQ(shown().find(lost) != std::string::npos, isFatal);
    EXPECT_EQ(wire.isLocked(), !unlocks);
    EXPECT_FALSE(showsOverlay() || global().IsLockPacket());
    NetworkProcess::DoDisconnect();
    GUIManager::Destroy();
    greeted();
  }
}

TEST_F(Session, EachRefusalHasItsWordsInBothLanguages) {
  // The ends of a range, and what only the chat servers send.
  constexpr int32_t elsewhere[] = {CODE::BEGIN_DISCONNECT_CODE, CODE::END_DISCONNECT_CODE,
                                   CODE::ERROR_CHAT_JOIN_ROOM, CODE::ERROR_CHAT_LEAVE_ROOM};
  StringManager& texts = StringManager::Instance();
  std::map<int32_t, std::string> english;
  for (const char* language : {"en", "kr"}) {
    texts.LoadData(language, true);
    for (int32_t code = 0; net::errorName(code) != std::to_string(code); ++code) {
      if (std::ranges::count(elsewhere, code) > 0) continue;
      refuse(code, -1);
      for (int frame = 0; frame < 4; ++frame) world.frame(0);  // a guest is logged out first
      EXPECT_THAT(shown(), Not(HasSubstr(texts.GetString("error_numbered", code))))
          << net::errorName(code) << " has no text";
      // What a language lacks is shown in English.
      if (const std::string own = texts.GetString(net::errorName(code)); own != net::errorName(code))
        EXPECT_TRUE(english.emplace(code, own).second || english[code] != own)
            << net::errorName(code) << " has no text in " << language;
      if (wire.IsServerConnected() && !connection()._showDisconnectPopup) continue;
      NetworkProcess::DoDisconnect();
      GUIManager::Destroy();
      greeted();
    }
  }
}

TEST_F(Session, ADrawThatHasEndedLeadsOutOfTheDiceScene) {
  engine::Object::create("MainMessage");
  global().currentScene = SCENE::SCENE_DICE;
  refuse(CODE::ERROR_BUY_GACHA_MALL);
  EXPECT_EQ(global().currentScene, SCENE::SCENE_LOBBY);
  EXPECT_THAT(shown(), testing::AllOf(HasSubstr("This offer has ended."), Not(HasSubstr(lost))));
}

TEST_F(Session, ALoginElsewhereSilencesOnlyTheEndOfItsOwnConnection) {
  refuse(CODE::ERROR_ALREADY_LOGIN);
  server.hangUp();
  untilDisconnected();
  EXPECT_THAT(shown(), testing::AllOf(HasSubstr("played elsewhere"), Not(HasSubstr(lost))));

  greeted();
  refuse(CODE::ERROR_ALREADY_LOGIN);
  greeted();
  server.hangUp();
  untilDisconnected();
  EXPECT_THAT(shown(), HasSubstr(lost));
}

TEST_F(Session, TheDisconnectPopupComesOnceAndOutlastsItsScene) {
  refuse(CODE::ERROR_BUY_ITEM, 1);
  refuse(CODE::ERROR_USE_ITEM, 2);
  EXPECT_THAT(shown(), testing::AllOf(HasSubstr("(13)(1)"), Not(HasSubstr("(14)(2)"))));
  GUIManager::Destroy();
  pass(0), pass(1);
  EXPECT_THAT(shown(), HasSubstr("(13)(1)"));

  pressOk();
  EXPECT_FALSE(wire.IsServerConnected() || connection()._showDisconnectPopup);
  EXPECT_TRUE(restarts());
}

TEST_F(Session, AMatchIsTriedAgainUntilThePlayerGivesUp) {
  const auto match = connection().reconnecting.listen([] { NetworkProcess::ConnectGameServer(); });
  server.stopListening();
  server.hangUp();
  untilDisconnected();
  NetworkProcess::DoDisconnect();
  GUIManager::Destroy();

  NetworkProcess::DisconnectInGame();
  for (int attempt = 0; attempt < 2; ++attempt) {
    settle(), pass(1), pass(1);
    EXPECT_TRUE(connection().useDirectReconnectGame);
    EXPECT_THAT(shown(), HasSubstr("Try again?"));
    if (attempt == 0)
      question().OnButton_btn_yes();
    else
      question().OnButton_btn_no();
  }
  EXPECT_FALSE(connection().useDirectReconnectGame);
  EXPECT_TRUE(restarts());
}

TEST_F(Session, AnswersAPingAndKeepsItsLatency) {
  std::vector<int64_t> told;
  const auto hud = connection().latencyChanged.listen([&](int64_t latency) { told.push_back(latency); });
  EXPECT_TRUE(NetworkProcess::Send_CG_DELAYED_PINGPONG(90));
  P_GC_PING ping;
  ping.time = 1234, ping.accumLatency = 48.9;
  serverSends(ping);
  const auto sent = requests();
  ASSERT_EQ(sent.size(), 2u);
  EXPECT_EQ(sent[0]->as<P_CG_DELAYED_PINGPONG>().dealyedPingPong, 90);
  EXPECT_EQ(sent[1]->as<P_CG_PONG>().time, 1234);
  EXPECT_EQ(connection()._delayedPingPong, 0);

  ping.accumLatency = INFINITY;
  serverSends(ping);
  EXPECT_THAT(told, ElementsAre(48, INT64_MIN));

  wire.Disconnect();
  EXPECT_FALSE(NetworkProcess::Send_CG_DELAYED_PINGPONG());
  EXPECT_EQ(connection()._delayedPingPong, 0);
}

TEST_F(Session, TellsTheChatOnceOfChangesOfTheProfileThatComeTogether) {
  BareServer chat;
  wire.Connect_Chat("127.0.0.1", chat.port), chat.accept(), settle();
  const auto heard = [&] { return chat.take(wire.traffic(net::Line::chat).sent); };
  heard();
  for (int change = 0; change < 3; ++change) tellChatOfProfileSoon(), pass(0.6);
  EXPECT_THAT(heard(), IsEmpty());
  pass(0.6), pass(2);
  const auto told = heard();
  ASSERT_EQ(told.size(), 1u);
  EXPECT_EQ(told[0]->type, P_CH_USER_INFO_CHANGED::ID);
}

TEST_F(Session, AnnouncesItsAbsenceAndAsksTheTimeOnItsReturn) {
  world.pause(true), world.pause(false);
  EXPECT_THAT(requestIds(),
              ElementsAre(P_CG_DELAYED_PINGPONG::ID, P_CG_DELAYED_PINGPONG::ID, P_CG_SERVER_TIME::ID));
  P_GC_SERVER_TIME told;
  told.serverTime = 1'800'000'000, told.serverMilisecondTime = told.serverTime * 1000;
  serverSends(told);
  EXPECT_EQ(now(), told.serverTime);
}

}  // namespace
