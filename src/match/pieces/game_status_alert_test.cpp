#include "match/pieces/game_status_alert.h"

#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "match/script/test_script.h"
#include "widgets/measure.h"

namespace {

struct GameStatus : ScriptedMatch {};

TEST_F(GameStatus, ATapOnThePanelOpensTheMapsGuide) {
  begin("room seats=2 mapID=2");
  tap("bg_turn_new", "bg");
  pass(0.5);
  const auto title = shown("MAP_POPUP_GUIDE", "Anchor/title_Bg/label");
  ASSERT_TRUE(title);
  EXPECT_EQ(title->get<widget::Label>()->text(),
            strings().GetString(tables().GetMapBaseInfo(2)->name.view()));
}

TEST_F(GameStatus, TheGuideLeavesTheBoardFreeForTheOwnTurnAndTheResult) {
  begin("room seats=4 me=1\nGIVE_TURN toId=2 remainedCycle=9");
  const auto read = [this] {
    tap("bg_turn_new", "bg");
    pass(0.5);
    EXPECT_TRUE(shown("MAP_POPUP_GUIDE"));
  };
  read();
  play("GIVE_TURN playerID=2 toId=3 remainedCycle=9");
  pass(1);
  EXPECT_TRUE(shown("MAP_POPUP_GUIDE"));
  play("GIVE_TURN playerID=3 toId=1 remainedCycle=9");
  pass(1);
  EXPECT_FALSE(shown("MAP_POPUP_GUIDE"));
  picture("own_turn_after_the_guide");
  read();
  send("GAME_END roomInitPlaySuccess=1");
  pass(1);
  EXPECT_FALSE(shown("MAP_POPUP_GUIDE"));
}

TEST_F(GameStatus, WhoBeginsTheLastRoundsReadsBothWords) {
  begin("GIVE_TURN toId=2 remainedCycle=6 diceNum=2");
  send("GIVE_TURN playerID=2 toId=1 remainedCycle=5 diceNum=2");
  pass(0.7);
  picture("last_rounds");
  const auto turn = shown("INGAME_UI_EFFECT_MYTURN", "main"),
             end = shown("INGAME_UI_EFFECT_DANGER_TURN_END", "main");
  ASSERT_TRUE(turn && end);
  EXPECT_LE(widget::worldBounds(*turn).max.y, widget::worldBounds(*end).min.y);
}

}  // namespace
