// What the player sees of a lost connection: first what each way to lose it shows, then the popups under a
// finger, in the lobby and in a match.
#include "session/disconnect.h"

#include "app/rank_requests.h"
#include "match/entry/match_making.h"
#include "match/script/test_script.h"
#include "net/game/network_manager.h"
#include "net/messages/lobby.h"
#include "net/messages/login.h"
#include "net/messages/packet_ids.h"
#include "platform/sdk/auth.h"
#include "session/test_session.h"
#include "testing/playing.h"
#include "ui/gui_manager.h"
#include "ui/replies.h"
#include "ui/wait_lock.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using CODE = PACKET_ERROR_CODE;

constexpr auto lost = "The connection was lost.";

struct LostConnection : SessionTest {};

TEST_F(LostConnection, ALockedRequestShowsTheOverlayUntilItsReply) {
  net::send(P_CG_CHECK_NICKNAME());
  net::send(P_CG_USER_INFO());
  EXPECT_THAT(requestIds(), ElementsAre(P_CG_CHECK_NICKNAME::ID));
  EXPECT_TRUE(showsOverlay() && global().IsLockPacket());

  auto& ear = engine::Object::create("ear").add<engine::Component>();
  on<P_GC_CHECK_NICKNAME>(ear, [](const P_GC_CHECK_NICKNAME&) {});
  serverSends(P_GC_CHECK_NICKNAME());
  EXPECT_THAT(requestIds(), ElementsAre(P_CG_USER_INFO::ID));
  EXPECT_FALSE(showsOverlay() || global().IsLockPacket());
}

TEST_F(LostConnection, AServerThatFailsEndsInThePopupWithNoLockLeft) {
  expectError("the server sent a message of");
  const auto sendSize = [&](uint32_t size) {
    const uint32_t header[] = {size, P_GC_CHECK_NICKNAME::ID, 0};
    server.send({reinterpret_cast<const uint8_t*>(header), sizeof header});
  };
  const std::pair<const char*, std::function<void()>> failures[] = {
      {"(5)(-89991)", [&] { pass(NetworkManager::longestSilence); }},
      {"(5)(-90001)",
       [&] {
         sendSize(100);
         server.hangUp();
       }},
      {"(5)(-89995)", [&] { server.abort(); }},
      {"(5)(-89990)", [&] { sendSize(0); }},
      {"(5)(-89990)", [&] { sendSize(7); }},
      {"(5)(-89990)", [&] { sendSize(1u << 31); }}};
  for (const auto& [numbers, fail] : failures) {
    net::send(P_CG_CHECK_NICKNAME());
    net::send(P_CG_CHECK_NICKNAME());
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

TEST_F(LostConnection, TheDisconnectPopupComesOnceAndOutlastsItsScene) {
  refuse(CODE::ERROR_BUY_ITEM, 1);
  refuse(CODE::ERROR_USE_ITEM, 2);
  EXPECT_THAT(shown(), testing::AllOf(HasSubstr("(13)(1)"), Not(HasSubstr("(14)(2)"))));
  GUIManager::Destroy();
  pass(0);
  pass(1);
  EXPECT_THAT(shown(), HasSubstr("(13)(1)"));

  pressOk();
  EXPECT_FALSE(wire.IsServerConnected() || connection()._showDisconnectPopup);
  EXPECT_TRUE(restarts());
}

TEST_F(LostConnection, AMatchIsTriedAgainUntilThePlayerGivesUp) {
  const auto match = connection().reconnecting.listen([] { NetworkProcess::ConnectGameServer(); });
  server.stopListening();
  server.hangUp();
  untilDisconnected();
  NetworkProcess::DoDisconnect();
  GUIManager::Destroy();

  NetworkProcess::DisconnectInGame();
  for (int attempt = 0; attempt < 2; ++attempt) {
    settle();
    pass(1);
    pass(1);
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

struct Disconnect : Playing {};

TEST_F(Disconnect, ARequestThatLeavesByItselfTakesNoTapAway) {
  servers().replace(
      [](servers::Player& asking, const P_CG_CHECK_NICKNAME&) { asking.send(P_GC_CHECK_NICKNAME()); });
  auto& ear = engine::Object::create("ear").add<engine::Component>();
  on<P_GC_CHECK_NICKNAME>(ear, [](const P_GC_CHECK_NICKNAME&) {});
  servers().delay<P_CG_CHECK_NICKNAME>(0.3);
  the("btn_game_start");
  net::send(P_CG_CHECK_NICKNAME());
  hold("btn_game_start", 0.6);
  pass(1);
  EXPECT_EQ(scene(), SCENE_CHANNEL);
  the("btn_back");
  net::send(P_CG_CHECK_NICKNAME());
  pass(0.1);
  EXPECT_TRUE(global().IsLockPacket());

  pass(1);
  servers().delay("/friend/GetOddRankList", 0.3);
  const auto askWithLock = [] { web::send(PacketSendGetOddRankListPacket{.season = 1}, web::locked); };
  engine::startFree([](auto ask) -> engine::Routine {
    co_await engine::seconds(0.3);
    ask();
  }(askWithLock));
  hold("btn_back", 0.6);
  pass(1);
  EXPECT_EQ(scene(), SCENE_LOBBY);
  askWithLock();
  pass(0.1);
  EXPECT_TRUE(global().IsLockPacket());
}

TEST_F(Disconnect, LosesTheConnectionAndStartsAnew) {
  NetworkManager::ProcessErrorTest(CODE::ERROR_PACKET_VERSION, 44);
  pass(0.5);
  waitFor(lost);
  picture("disconnect");
  const engine::Ref<engine::Object> lobby = world().find("MainMessage");
  tap("btn_ok");
  waitUntil([&] { return !lobby; });
  pass(2);
  EXPECT_FALSE(shows(lost));
}

TEST_F(Disconnect, IsSentAwayForAnotherDevice) {
  NetworkManager::ProcessErrorTest(CODE::ERROR_ANOTHER_CLIENT_LOGIN, 0);
  pass(0.5);
  waitFor("another device");
  picture("disconnect_other_device");
  const engine::Ref<engine::Object> lobby = world().find("MainMessage");
  tap("btn_ok");
  waitUntil([&] { return !lobby; });
}

// The scene that was on its way must not take the only way on with it.
TEST_F(Disconnect, IsSentAwayWhileAMatchBegins) {
  askForPracticeMatch();
  waitUntil([] { return global()._nextScene == GameGlobal::SCENE::SCENE_GAME; });
  NetworkManager::ProcessErrorTest(CODE::ERROR_ANOTHER_CLIENT_LOGIN, 0);
  pass(10);
  picture("disconnect_other_device_in_match");
  EXPECT_TRUE(shows("another device"));
  tap("btn_ok");
  waitUntil([] { return !global().isInMatch(); });
  EXPECT_FALSE(connection()._showDisconnectPopup);
}

// Whoever comes back into a match that has just ended leaves it while the account is still told.
TEST_F(Disconnect, IsSentAwayBeforeTheLobbyHasAllItNeeds) {
  askForPracticeMatch();
  waitUntil([] { return global().isInMatch() && engine::World::current().findComponent<ingame_main>(); });
  pass(10);
  global()._lobbyPacketReceiveFinished = false;
  NetworkManager::ProcessErrorTest(CODE::ERROR_ANOTHER_CLIENT_LOGIN, 0);
  pass(1);
  global().ChangeScene(SCENE_LOBBY);
  pass(10);
  picture("disconnect_leaving_match");
  tap("btn_ok");
  waitUntil([] { return !global().isInMatch(); });
}

TEST_F(Disconnect, AnAnswerThatWasAskedForInAMatchLeavesTheLobbysOverlay) {
  servers().delay<P_CG_UPDATE_USER_MCC>(1);
  global().currentScene = GameGlobal::SCENE::SCENE_GAME;
  const net::Sent asked = net::send(P_CG_UPDATE_USER_MCC());
  pass(0.1);
  EXPECT_FALSE(global().IsLockPacket());
  global().currentScene = GameGlobal::SCENE::SCENE_LOBBY;
  std::optional<WaitLock> lobbys(std::in_place);
  pass(2);
  EXPECT_TRUE(global().IsLockPacket());
  lobbys.reset();
  EXPECT_FALSE(global().IsLockPacket());
}

struct DisconnectInAMatch : ScriptedMatch {};

TEST_F(DisconnectInAMatch, ALostMatchIsTriedAgainWhenThePlayerSaysSo) {
  begin();
  global().ownRecords().account_Seq = 1;
  Tessly::Auth::Login(Tessly::Auth::AuthType::GUEST, [](const Tessly::Result&) {});
  int attempts = 0;
  // The match tries to connect, and there is no address.
  const auto match = connection().reconnecting.listen([&] { ++attempts; });
  const auto loseServer = [this] {
    NetworkManager::ProcessErrorTest(CODE::ERROR_SERVER_DISCONNECT, -90001);
    pass(2);
  };

  loseServer();
  EXPECT_EQ(attempts, 0);
  picture("disconnect_in_match");
  tap("COMMON_POPUP_RESIZE_OK", "Anchor/btn_ok");
  pass(2);
  EXPECT_EQ(attempts, 1);
  picture("reconnect_in_match");
  for (const auto phase : {engine::TouchPhase::began, engine::TouchPhase::ended}) {
    engine::Input::get().touch(0, {1195, 230}, phase);
    frame();
  }  // where the dice were
  pass(1);
  ASSERT_TRUE(shown("COMMON_POPUP_RESIZE_YES_NO")) << "the player would be at the title, and the match go on";
  const BareServer silent;
  global().ownRecords().ip = "127.0.0.1";
  global().ownRecords().port = silent.port;
  tap("COMMON_POPUP_RESIZE_YES_NO", "Anchor/btn_ok");
  pass(2);
  EXPECT_EQ(attempts, 2);
  ASSERT_FALSE(reads("Try again?")) << "it is on the way back";
  loseServer();
  tap("COMMON_POPUP_RESIZE_OK", "Anchor/btn_ok");
  pass(2);
  EXPECT_EQ(attempts, 2);
  tap("COMMON_POPUP_RESIZE_YES_NO", "Anchor/btn_cancel");
  pass(2);
  EXPECT_EQ(attempts, 2);
  EXPECT_NE(global().currentScene, GameGlobal::SCENE::SCENE_GAME);
}

}  // namespace
