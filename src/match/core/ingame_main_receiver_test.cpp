#include "match/script/test_script.h"
#include "net/messages/match_turn.h"

namespace {

using engine::Routine;
using PlayedMessages = ScriptedMatch;

Routine countPass(ingame_main& main, int64_t playerID, int32_t blockId, int* count) {
  co_await main.whenPiecePasses(playerID, blockId);
  ++*count;
}

TEST_F(PlayedMessages, ARoutineWaitsUntilThatPiecePassesThatBlock) {
  begin("room views=0");
  int passes = 0;
  main().start(countPass(main(), 1, 3, &passes));
  play("MOVE_FORWARD playerID=2 step=5 fakeStep=5\nMOVE_FORWARD playerID=1 step=2 fakeStep=2");
  EXPECT_EQ(passes, 0);
  play("MOVE_FORWARD playerID=1 step=2 fakeStep=2");
  EXPECT_EQ(passes, 1);
}

TEST_F(PlayedMessages, AMatchThatIsStoppedForgetsWhatWaits) {
  begin("room views=0");
  int passes = 0;
  main().start(countPass(main(), 1, 1, &passes));
  const engine::Completion never;
  main().before<P_GC_TURN_END>(main(), [&](const P_GC_TURN_END&) -> engine::Pending { return never; });
  send("TURN_END\nMOVE_FORWARD playerID=1 step=5 fakeStep=5"), pass(0.2);
  main().start(main().PausedTurnBySkill());
  main().StopPlaying();
  main().StartPlaying();
  EXPECT_FALSE(main()._isPausedTurnBySkill);
  play("MOVE_FORWARD playerID=1 step=2 fakeStep=2");
  EXPECT_EQ(player(1).CurrentBlockId(), 2);
  EXPECT_EQ(passes, 0);
}

}  // namespace
