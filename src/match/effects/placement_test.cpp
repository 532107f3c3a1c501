#include "match/effects/placement.h"

#include <gtest/gtest.h>

#include "app/game_global.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/local/local_match.h"
#include "match/pieces/ingame_character.h"
#include "net/game/gc_match_turn.h"

namespace {

TEST(Placement, PutsThePieceOnTheBlockUnlessTheMoveWasStopped) {
  GameGlobal::DoReset();
  engine::World world;
  beginLocalMatch(localMatch(LocalMatchKind::two));
  for (int i = 0; i < 40; ++i) world.frame(0.05);
  ingame_main& main = *world.findComponent<ingame_main>();
  MatchStage& stage = *main.object().get<MatchStage>();
  const Player& player = *main._players.front();
  int arrived = 0;
  stage.arrived.listen(stage, [&](int64_t) { ++arrived; });

  struct Case {
    int32_t cause, block, ends;
  };
  constexpr int32_t shield = 5001, push = 18, teleport = 144, dimension = 28, rubber = 1077;
  int moves = 0;
  for (const auto& [cause, block, ends] :
       {Case{-1, 5, 5}, {shield, 7, 5}, {rubber, -1, 5}, {push, 8, 8}, {teleport, 2, 2}, {dimension, 9, 9}}) {
    auto message = std::make_unique<P_GC_MOVE_TO_BLOCK>();
    message->type = P_GC_MOVE_TO_BLOCK::ID;
    message->playerID = player.PlayerID();
    message->causeType = cause;
    message->blockID = block;
    main.Receiver(std::move(message));
    if (ends == block) ++moves;
    for (int i = 0; i < 100; ++i) world.frame(0.05);
    const auto piece = stage.GetIngameCharacter(player.PlayerID());
    EXPECT_EQ(player.CurrentBlockId(), ends) << "cause " << cause;
    EXPECT_EQ(piece->CurrentBlock, ends) << "cause " << cause;
    EXPECT_TRUE(piece->IsShown()) << "cause " << cause;
    EXPECT_EQ(arrived, moves) << "cause " << cause;
    EXPECT_LT((piece->object().worldPosition() - stage.GetMount(ends)->worldPosition()).length(), 0.01f);
  }
  GameGlobal::DoReset();
}

}  // namespace
