#include "missions/stones/stones.h"

#include "missions/guide/test_guide.h"
#include "net/messages/lobby_events.h"

namespace {

using Kind = Define::USER_GUIDE_POPUP;
using servers::Player;
using StoneJumps = EventGuide;

TEST_F(StoneJumps, WhoRemembersTheBrokenStonesGetsAcross) {
  const size_t before = mails();
  openAt(Kind::STEPPING_STONE);
  picture("stones");
  const USER_STEPPING_STONE_INFO& state = steppingStones().UserSteppingStoneInfo;
  bool seenFall = false, seenStand = false;
  for (int jumps = 0; state._curStep != steppingGoal && jumps < 60; ++jumps) {
    const int32_t left = (state._curStep + 1) / 2 * 2 + 1;
    const int32_t stone = state._steps[left] >= 1 ? left : left + 1;
    tap(std::to_string(stone) + "/eff_Glass_Block");
    pass(0.9);
    if (!std::exchange(state._steps[stone] < 1 ? seenFall : seenStand, true)) {
      pass(0.2);
      picture(state._steps[stone] < 1 ? "stones_fall" : "stones_hold");
    }
    if (state._curStep != steppingGoal) pass(state._steps[stone] < 1 ? 2.5 : 1.2);
  }
  ASSERT_EQ(state._curStep, steppingGoal);
  pass(0.6);
  picture("stones_goal");
  waitUntil([this] { return popups() == 2; });
  pass(0.5);
  picture("stones_prize");
  tap("btn_ok");
  pass(3);
  picture("stones_done");
  EXPECT_EQ(mails(), before + 1);
}

TEST_F(StoneJumps, TheHeroHopsOntoTheStoneBeforeEverybodysEyes) {
  openAt(Kind::STEPPING_STONE);
  const engine::Object &hero = the("game/player"), &stone = the("steps/1");
  const float ground = std::max(hero.worldPosition().y, stone.worldPosition().y);
  const engine::Vec2 finger = sight::middleOf(the("1/eff_Glass_Block"));
  swipe(finger, finger, 0);  // a tap would wait until the hero has landed
  float highest = 0;
  for (int i = 0; i < 20; ++i) {
    frame();
    const float height = hero.worldPosition().y - ground;
    if (height > 0.02f && highest <= 0.02f) picture("stones_jump");
    highest = std::max(highest, height);
  }
  EXPECT_GT(highest, 0.02f);
  EXPECT_LT(highest, 0.2f) << "the screen is 2 high";
}

TEST_F(StoneJumps, TheLastJumpPaysEvenIfTheBoardBeginsAnewMeanwhile) {
  servers().replace([](Player& player, const P_CG_STEPPING_STONE_RUN&) {
    P_GC_STEPPING_STONE_RUN reply;
    reply._info = steppingStones().UserSteppingStoneInfo;
    reply._info._curStep = reply._info._lastStep = steppingGoal;
    player.send(reply);
    P_GC_REFRESH_STEPPING_STONE_INFO reset;
    reset._info = steppingStones().UserSteppingStoneInfo;
    reset._info._curStep = reset._info._lastStep = 0;
    player.send(reset);
  });
  openAt(Kind::STEPPING_STONE);
  tap("1/eff_Glass_Block");
  waitFor("@stones_won");
  pass(0.5);
  tap("btn_ok");
  pass(3);
  EXPECT_FALSE(sees("ico_stamp"));
  EXPECT_TRUE(sees("1/eff_Glass_Block/FX_selection_frame"));
}

TEST_F(StoneJumps, AStoneThatTheServerRefusesLocksNothing) {
  openAt(Kind::STEPPING_STONE);
  servers().refuse<P_CG_STEPPING_STONE_RUN>(PACKET_ERROR_CODE::ERROR_USER_STEPPING_STONE);
  tap("1/eff_Glass_Block");
  pass(2);
  servers().restore();
  tap("2/eff_Glass_Block");
  pass(4);
  EXPECT_EQ(servers().heard<P_CG_STEPPING_STONE_RUN>().size(), 2u);
}

TEST_F(StoneJumps, ALostConnectionInAJumpLeavesNothingLocked) {
  openAt(Kind::STEPPING_STONE);
  servers().delay<P_CG_STEPPING_STONE_RUN>(servers::Servers::forever);
  tap("1/eff_Glass_Block");
  pass(0.5);
  servers().restore();
  servers().cut();
  waitFor(connectionLost, 20);
  pass(1);
  picture("stones_cut");
  EXPECT_TRUE(canTap("OK"));
}

}  // namespace
