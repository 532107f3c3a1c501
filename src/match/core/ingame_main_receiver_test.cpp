#include "match/core/test_model.h"
#include "match/script/test_script.h"
#include "net/messages/match_board.h"
#include "net/messages/match_talk.h"
#include "net/messages/match_turn.h"

namespace {

using engine::Routine;
using PlayedMessages = ScriptedMatch;
using ReceivedMessages = MatchModel;
using testing::ElementsAre;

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
  block(1).AddBlockAction(1, [&passes] { ++passes; });
  const engine::Completion never;
  main().before<P_GC_TURN_END>(main(), [&](const P_GC_TURN_END&) -> engine::Pending { return never; });
  send("TURN_END\nMOVE_FORWARD playerID=1 step=5 fakeStep=5");
  pass(0.2);
  main().PausedTurnBySkill();
  main().StopPlaying();
  main().StartPlaying();
  EXPECT_FALSE(main()._isPausedTurnBySkill);
  play("MOVE_FORWARD playerID=1 step=2 fakeStep=2");
  EXPECT_EQ(player(1).CurrentBlockId(), 2);
  EXPECT_EQ(passes, 0);
}

TEST_F(ReceivedMessages, PlaysMessagesOneAfterAnotherAndGoesOnAfterAnError) {
  expectError("P_GC_GET_BLOCK");
  engine::Completion walked;
  std::vector<std::string> shown;
  player(1)
      .msgMoveForward.listen([&](const Player&, int32_t, int32_t) -> engine::Pending { return walked; })
      .untilDestroyed(main);
  main.after<P_GC_MOVE_FORWARD>(main, [&](const P_GC_MOVE_FORWARD&) { shown.push_back("walk"); });
  main.after<P_GC_GET_BLOCK>(main,
                             [&](const P_GC_GET_BLOCK& p) { shown.push_back(std::to_string(p.blockID)); });

  P_GC_MOVE_FORWARD move;
  move.step = move.fakeStep = 3;
  receive(move);
  P_GC_GET_BLOCK nowhere, city;
  nowhere.blockID = 99;
  city.blockID = 3;
  city.grade = 1;
  receive(nowhere);
  receive(city);
  receive(P_GC_EMOTICON());  // is only for those who listen

  for (int i = 0; i < 10; ++i) world.frame(0.02);
  EXPECT_THAT(shown, ElementsAre());
  EXPECT_TRUE(main.HasPacket(P_GC_GET_BLOCK::ID, 1));
  EXPECT_FALSE(main.HasPacket(P_GC_EMOTICON::ID));
  walked.complete();
  playAll();
  EXPECT_THAT(shown, ElementsAre("walk", "3"));
  EXPECT_EQ(block(3).Owner(), 1);
}

}  // namespace
