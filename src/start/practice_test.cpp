#include "start/practice.h"

#include <gmock/gmock.h>

#include "match/entry/test_online.h"
#include "net/messages/matching.h"

namespace {

struct Practice : testing::Test, OnlineClient {};

TEST_F(Practice, ThatTheServerTurnsDownIsNoLostConnection) {
  servers.replace([](servers::Player& player, const P_CG_AUTO_MATCH&) {
    P_GC_MATCHING_NOTICE notice;
    notice.cause = Define::MatchingNoticeCause::MNC_START_FAILED;
    player.send(notice);
  });
  beginPracticeMatch();
  pass(40);
  EXPECT_FALSE(global.IsLockPacket());
  EXPECT_FALSE(connection()._showDisconnectPopup);
}

}  // namespace
