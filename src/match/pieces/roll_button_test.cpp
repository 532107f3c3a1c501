#include "match/pieces/roll_button.h"

#include <gmock/gmock.h>

#include "app/game_global.h"
#include "engine/world.h"
#include "match/board/match_stage.h"
#include "match/local/dummy_server.h"
#include "match/local/local_match.h"
#include "match/pieces/dice_control.h"

namespace {

TEST(RollButton, ThrowsForWhoeverHasTheTurnAtThisDevice) {
  GameGlobal::DoReset();
  engine::World world;
  beginLocalMatch(localMatch(LocalMatchKind::two));
  const auto pass = [&](double seconds) {
    for (; seconds > 0; seconds -= 0.05) world.frame(0.05);
  };
  pass(4);
  const auto main = world.findComponent<ingame_main>();
  const auto server = world.findComponent<dummy_server>();
  const auto& dice = *main->object().get<MatchStage>()->_diceControl;
  ASSERT_TRUE(dice.IsActive());
  const auto button = dice.GetUIMessageRollBTN();

  button->Lock(true);
  button->PressRoll();
  button->ReleaseRoll();
  EXPECT_EQ(server->waiting(), dummy_server::Waiting::roll);

  button->Lock(false);
  button->PressRoll();
  button->ReleaseRoll();
  EXPECT_NE(server->waiting(), dummy_server::Waiting::roll);
  EXPECT_FALSE(dice.IsActive());
  pass(0.5);
  EXPECT_EQ(main->CurTurnPhase.get(), ingame_main::TURN_PHASE::DICE_PHASE);
  GameGlobal::DoReset();
}

}  // namespace
