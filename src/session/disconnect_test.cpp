// The popups of a lost connection under a player's finger, in the lobby and in a match.
#include "session/disconnect.h"

#include "match/entry/match_making.h"
#include "match/script/test_script.h"
#include "net/game/network_manager.h"
#include "net/messages/login.h"
#include "net/messages/packet_ids.h"
#include "platform/sdk/auth.h"
#include "testing/playing.h"
#include "ui/popup_manager.h"

namespace {

using CODE = PACKET_ERROR_CODE;

struct Disconnect : Playing {};

TEST_F(Disconnect, LosesTheConnectionAndStartsAnew) {
  NetworkManager::ProcessErrorTest(CODE::ERROR_PACKET_VERSION, 44);
  pass(0.5);
  waitFor("The connection was lost.");
  picture("disconnect");
  const engine::Ref<engine::Object> lobby = world().find("MainMessage");
  tap("btn_ok");
  waitUntil([&] { return !lobby; });
  pass(2);
  EXPECT_FALSE(shows("The connection was lost."));
}

TEST_F(Disconnect, IsSentAwayForAnotherDevice) {
  NetworkManager::ProcessErrorTest(CODE::ERROR_ANOTHER_CLIENT_LOGIN, 0);
  pass(0.5);
  waitFor("another device");
  picture("disconnect_other_device");
  const engine::Ref<engine::Object> lobby = world().find("MainMessage");
  tap("btn_ok");
  waitUntil([&] { return !lobby; });
  EXPECT_FALSE(connection().useDirectReconnectGame);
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

TEST_F(Disconnect, AnAnswerThatWasAskedForInAMatchLeavesTheLobbysOverlay) {
  servers().delay<P_CG_UPDATE_USER_MCC>(1);
  global().currentScene = GameGlobal::SCENE::SCENE_GAME;
  const net::Sent asked = net::send(P_CG_UPDATE_USER_MCC());
  pass(0.1);
  EXPECT_FALSE(global().IsLockPacket());
  global().currentScene = GameGlobal::SCENE::SCENE_LOBBY;
  PopupManager::ShowWaitLockPacket();
  pass(2);
  EXPECT_TRUE(global().IsLockPacket());
  PopupManager::HideWaitLockPacket();
  EXPECT_FALSE(global().IsLockPacket());
}

struct DisconnectInAMatch : ScriptedMatch {};

TEST_F(DisconnectInAMatch, ALostMatchIsTriedAgainWhenThePlayerSaysSo) {
  begin();
  global().account_Seq = 1;
  Tessly::Auth::Login(Tessly::Auth::AuthType::GUEST, [](const Tessly::Result&) {});
  int attempts = 0;
  const auto match = connection().reconnecting.listen([&] {
    ++attempts;
    NetworkProcess::ConnectGameServer();  // there is no address, so it fails
  });

  NetworkManager::ProcessErrorTest(CODE::ERROR_SERVER_DISCONNECT, -90001);
  pass(2);
  EXPECT_EQ(attempts, 0);
  picture("disconnect_in_match");
  tap("COMMON_POPUP_RESIZE_OK", "Anchor/btn_ok"), pass(2);
  EXPECT_EQ(attempts, 1);
  picture("reconnect_in_match");
  tap("COMMON_POPUP_RESIZE_YES_NO", "Anchor/btn_ok"), pass(2);
  EXPECT_EQ(attempts, 2);
  tap("COMMON_POPUP_RESIZE_YES_NO", "Anchor/btn_cancel"), pass(2);
  EXPECT_EQ(attempts, 2);
  EXPECT_NE(global().currentScene, GameGlobal::SCENE::SCENE_GAME);
}

}  // namespace
