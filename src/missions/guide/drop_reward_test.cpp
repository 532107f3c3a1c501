#include "app/game_global.h"
#include "app/lobby_state.h"
#include "match/entry/match_making.h"
#include "missions/guide/test_guide.h"
#include "testing/match_end.h"
#include "ui/popup_types.h"

namespace {

using Drops = EventGuide;

TEST_F(Drops, DropsFillTheRoundAndBeginItAnew) {
  global().ownRecords().privilegeInfo.dropreward_accrue_value = 23;
  global().ownRecords().privilegeInfo.dropreward_repeat_value = 3;
  lobbyState().gainDropRewardCount = 6;
  open(PopupType::DROP_REWARD);
  pass(0.6);
  picture("drops");
  EXPECT_TRUE(shows("Glass x1")) << "what was reached, before what comes next";
  pass(8);
  picture("drops_round");
  EXPECT_TRUE(shows("3/5"));
  tap("btn_on");
  pass(1);
  picture("drops_all");
  back();
  tap("x_button");
  pass(1);
  EXPECT_EQ(popups(), 0);
  EXPECT_EQ(lobbyState().gainDropRewardCount, 0);
}

TEST_F(Drops, AreShownAfterAWonMatch) {
  NetworkProcess::Send_CG_AUTO_MATCH(Define::PLAY_TYPE::PLAY_TYPE_GRADE_INDIVIDUAL_2_ROOKIE, 1);
  waitUntil([this] { return scene() == SCENE_GAME; }, 30);
  endMatch(*this, true);
  back();
  waitUntil([this] { return scene() == SCENE_LOBBY; }, 40);
  waitFor("@drop_reward_title");
  pass(5);
  picture("drops_first");
  EXPECT_TRUE(shows("2/5"));
}

}  // namespace
