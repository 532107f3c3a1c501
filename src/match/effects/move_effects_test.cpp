/*
 * Scripts of messages are played into a match, and the test then looks at which effects and clips
 * were started, whether the camera follows, and whether the board is held. Each test sets the
 * scene with begin() and goes on from the state that its earlier messages left, so the order of
 * the lines matters.
 */
#include "match/effects/move_effects.h"

#include "match/board/test_figures.h"
#include "match/camera_control.h"
#include "match/core/board_hold.h"
#include "match/pieces/ingame_character.h"
#include "match/script/test_effects.h"

namespace {

TEST_F(MessageEffects, NobodyIsPushedInTheirOwnTurn) {
  begin("GIVE_TURN toId=1 remainedCycle=9\nMOVE_FORWARD playerID=1 step=1 fakeStep=1 causeType=1071");
  EXPECT_FALSE(wasStarted("eff_skill_PushOfRozivar_2"));
  play("MOVE_FORWARD playerID=2 step=1 fakeStep=1 causeType=1071");
  EXPECT_TRUE(wasStarted("eff_skill_PushOfRozivar_2"));
}

TEST_F(MessageEffects, TheCameraFollowsAgainAfterAPieceWasPutOverTheStart) {
  begin("GIVE_TURN toId=1 remainedCycle=9");
  play("PASS_START playerID=1 blockId=0\nMOVE_TO_BLOCK playerID=1 blockID=0 causeType=-1");
  EXPECT_FALSE(stage().followsWalkOf(1));
  play("GIVE_TURN playerID=1 toId=1 remainedCycle=8");
  EXPECT_TRUE(stage().followsWalkOf(1));
}

TEST_F(MessageEffects, AWalkThatLeadsNowhereLocksNothing) {
  begin("GIVE_TURN toId=1 remainedCycle=9");
  expectError("no piece walks");
  play("MOVE_FORWARD playerID=1 step=2000000000\nwait 2");
  EXPECT_FALSE(stage()._cameraControl->_traceTarget);
  EXPECT_FALSE(BoardHold::isAny(main()));
}

// Player 2 already stands on block 3. When player 1 leaves it, a balloon goes out and another
// comes in for player 2; when player 2 leaves, nobody is left, so "out" is the whole list.
TEST_F(ThemeFigures, AnotherBalloonComesOnlyForWhoIsLeftBehind) {
  const Clips comesAgain{"out", "in", "idle"};
  begin("room seats=2\nseat 2 _currentBlockId=3\nblock 3 type=35");
  stand(3, "block_ani/HOT_AIR_BALLOON", "ingame_adventure_balloon_", comesAgain);
  EXPECT_EQ(playedIn("MOVE_TO_BLOCK playerID=1 blockID=3 causeType=-1"), (Clips{"in", "idle"}));
  EXPECT_EQ(playedIn("MOVE_TO_BLOCK playerID=1 blockID=9 causeType=4023"), comesAgain);
  EXPECT_EQ(playedIn("MOVE_TO_BLOCK playerID=2 blockID=9 causeType=4023"), Clips{"out"});
}

}  // namespace
