#include "devtools/practice_command.h"

#include <gmock/gmock.h>

#include "devtools/match_command.h"
#include "match/entry/test_online.h"
#include "net/messages/matching.h"
#include "net/web/web_define_url.h"
#include "testing/playing.h"

namespace {

struct Practice : testing::Test, OnlineClient {};

TEST_F(Practice, BeginsWithoutAScreen) {
  devtools::beginPracticeMatch();
  passUntil([this] { return main() && main()->_remainedCycle > 0; });
  EXPECT_EQ(main()->_players.size(), 2);
  EXPECT_FALSE(global.IsLockPacket());
}

struct TwoAtOneMachine : Playing {
  TwoAtOneMachine() { logsIn = false; }
};

TEST_F(TwoAtOneMachine, FindALobbyWithAnAccountAfterwards) {
  WebDefineURL::UseServicesAt(servers().address());
  devtools::beginMatch(devtools::AskedMatch::two);
  waitUntil([this] { return scene() == SCENE_GAME; });
  pass(3);
  global().ChangeScene(SCENE_LOBBY);
  waitFor("5,000,000");
  pass(2);
  EXPECT_TRUE(shows(global().OwnerInfo.nickName.str()));
  EXPECT_TRUE(canTap("btn_game_start"));
}

TEST_F(Practice, ThatTheServerTurnsDownIsNoLostConnection) {
  servers.replace([](servers::Player& player, const P_CG_AUTO_MATCH&) {
    P_GC_MATCHING_NOTICE notice;
    notice.cause = Define::MatchingNoticeCause::MNC_START_FAILED;
    player.send(notice);
  });
  devtools::beginPracticeMatch();
  pass(40);
  EXPECT_EQ(servers.heard<P_CG_AUTO_MATCH>().size(), 1u);
  EXPECT_FALSE(global.IsLockPacket());
  EXPECT_FALSE(connection()._showDisconnectPopup);
}

}  // namespace
