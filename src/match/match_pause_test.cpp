#include "match/core/catching_up.h"
#include "match/script/test_script.h"

namespace {

using MatchPause = ScriptedMatch;

// What was missed comes in one message after the other.
TEST_F(MatchPause, TheFirstTurnHeardOfAfterwardsDoesNotPassForTheNewest) {
  begin();
  play("GIVE_TURN toId=1 remainedCycle=20");
  world.pause(true);
  world.pause(false);
  world.frame(60);
  send("GIVE_TURN playerID=1 toId=2 remainedCycle=19\nDELAY_TIME time=5");
  pass(0.2);
  send("GIVE_TURN playerID=2 toId=1 remainedCycle=18");
  pass(0.2);
  EXPECT_EQ(world.time.scale, catchingUp);
  settle();
  EXPECT_EQ(world.time.scale, 1);
}

}  // namespace
