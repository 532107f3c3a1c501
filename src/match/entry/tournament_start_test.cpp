/*
 * Feeds a tag match's start to the observer line with entries 1 and 3 marked empty by slot -1, and
 * checks that the players close up: entry 2 becomes the second user.
 */
#include "app/game_global.h"
#include "net/game/dispatch.h"
#include "net/messages/team_tag.h"
#include "testing/playing.h"

namespace {

struct TournamentStart : Playing {};

TEST_F(TournamentStart, AWatchedTagMatchSkipsEmptyEntries) {
  auto start = std::make_unique<P_GC_TEAM_TAG_GAME_START>();
  start->roomInfo.maxUserCount = 2;
  start->playInfo[0]._slotIndex = 0;
  start->playInfo[2]._slotIndex = 1;
  start->playInfo[1]._slotIndex = start->playInfo[3]._slotIndex = -1;
  start->userInfo[2].accountSeq = 77;
  net::deliver(std::move(start), net::Line::observer);
  ASSERT_EQ(global().Users.size(), 2u);
  EXPECT_EQ(global().Users[1]->_userInfo->accountSeq, 77);
}

}  // namespace
