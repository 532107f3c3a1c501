#include "app/lobby_state.h"

#include "app/friend_manager.h"
#include "lobby/start_up/test_visits.h"
#include "rules/alert_marks.h"

namespace {

using RecommendedPlayers = LobbyVisits;

TEST_F(RecommendedPlayers, SetTheMarkOnlyWhenTheyReachMoreGoals) {
  start();
  waitForStart();
  pass(1);
  FriendManager::instance()._lstRequestedFriend.clear();  // requests for friendship light the same mark
  P_GC_USER_RECOMMEND_INFO brought;
  brought.recommendInfo[0] = {0, 1'000'000};
  tell(brought);
  EXPECT_FALSE(isMarked(Mark::friends));
  brought.recommendInfo[0] = {7, 0};
  tell(brought);
  EXPECT_FALSE(isMarked(Mark::friends));
  brought.recommendInfo[0].exp = 1'000'000;
  tell(brought);
  EXPECT_TRUE(isMarked(Mark::friends));
  lobbyState().IsLobbyRecommendNew = false;
  tell(brought);
  EXPECT_FALSE(isMarked(Mark::friends));
}

}  // namespace
