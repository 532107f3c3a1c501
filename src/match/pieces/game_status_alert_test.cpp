#include "match/pieces/game_status_alert.h"

#include "match/script/test_script.h"

namespace {

struct GameStatus : ScriptedMatch {};

TEST_F(GameStatus, ATapOnThePanelOpensTheMapsGuide) {
  begin("room seats=2");
  tap("bg_turn_new", "bg"), pass(0.5);
  EXPECT_TRUE(shown("MAP_POPUP_GUIDE"));
}

}  // namespace
