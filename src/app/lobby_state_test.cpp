#include "app/lobby_state.h"

#include "app/friend_manager.h"
#include "net/messages/friends.h"
#include "rules/alert_marks.h"
#include "testing/playing.h"

namespace {

struct RecommendedPlayers : Playing {
  void tell(const P_GC_USER_RECOMMEND_INFO& message) { player().send(message), pass(0.5); }
};

TEST_F(RecommendedPlayers, SetTheMarkOnlyWhenTheyReachMoreGoals) {
  // The lobby has come to the last requests of its start.
  waitUntil([this] { return !servers().heard<P_CG_USER_RECOMMEND_INFO>().empty(); }, 40);
  pass(1);
  FriendManager::instance()._lstRequestedFriend.clear();  // requests for friendship light the same mark
  P_GC_USER_RECOMMEND_INFO brought;
  brought.recommendInfo[0] = {0, 1'000'000};
  tell(brought);
  EXPECT_FALSE(isMarked(Mark::friends));
  brought.recommendInfo[0].account_Seq = 7;
  tell(brought);
  EXPECT_TRUE(isMarked(Mark::friends));
  lobbyState().IsLobbyRecommendNew = false;
  tell(brought);
  EXPECT_FALSE(isMarked(Mark::friends));
}

}  // namespace
