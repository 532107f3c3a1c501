#include "match/effects/placement_looks.h"
#include "match/local/test_match.h"
#include "match/pieces/ingame_character.h"
#include "match/script/test_script.h"
#include "net/messages/match_board.h"

namespace {

using Placements = DrawnMatch;

TEST_F(Placements, PutThePieceOnTheBlockUnlessTheMoveWasStopped) {
  const Player& player = *match()->_players.front();
  int arrived = 0;
  stage->arrived.listen(*stage, [&](int64_t) { ++arrived; });

  struct Case {
    int32_t cause, block, ends;
  };
  constexpr int32_t shield = 5001, push = 18, teleport = 144, dimension = 28, portal = 264, rubber = 1077;
  int moves = 0;
  for (const auto& [cause, block, ends] : {Case{-1, 5, 5},
                                           {shield, 7, 5},
                                           {rubber, -1, 5},
                                           {push, 8, 8},
                                           {teleport, 2, 2},
                                           {dimension, 9, 9},
                                           {portal, 4, 4}}) {
    P_GC_MOVE_TO_BLOCK message;
    message.causeType = cause;
    message.blockID = block;
    receive(message, player.PlayerID());
    if (ends == block) ++moves;
    pass(5);
    const auto piece = stage->GetIngameCharacter(player.PlayerID());
    EXPECT_EQ(player.CurrentBlockId(), ends) << "cause " << cause;
    EXPECT_EQ(piece->CurrentBlock, ends) << "cause " << cause;
    EXPECT_TRUE(piece->IsShown()) << "cause " << cause;
    EXPECT_EQ(arrived, moves) << "cause " << cause;
    EXPECT_LT((piece->object().worldPosition() - stage->GetMount(ends)->worldPosition()).length(), 0.01f);
  }
}

using PlacementLooks = ScriptedMatch;

TEST_F(PlacementLooks, EachBringsThePieceToItsBlockAndHasItsEffects) {
  begin("room seats=2\nblock 4 owner=2 grade=1");
  for (int32_t to = 1; const int32_t cause : causesOfPlacements()) {
    if (cause == 5001) continue;  // only keeps the piece where it is
    play("MOVE_TO_BLOCK playerID=1 causePlayerId=2 blockID=" + std::to_string(to) +
         " causeType=" + std::to_string(cause));
    EXPECT_EQ(stage().GetIngameCharacter(1)->CurrentBlock, to) << cause;
    EXPECT_TRUE(stage().GetIngameCharacter(1)->IsShown()) << cause;
    to = 5 - to;
  }
}

}  // namespace
