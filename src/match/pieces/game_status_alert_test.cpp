#include "match/pieces/game_status_alert.h"

#include "data/records/rows_map.h"
#include "data/tables/data_manager.h"
#include "match/script/test_script.h"

namespace {

struct GameStatus : ScriptedMatch {};

TEST_F(GameStatus, ATapOnThePanelOpensTheMapsGuide) {
  begin("room seats=2 mapID=2");
  tap("bg_turn_new", "bg"), pass(0.5);
  const auto title = shown("MAP_POPUP_GUIDE", "Anchor/title_Bg/label");
  ASSERT_TRUE(title);
  EXPECT_EQ(title->get<widget::Label>()->text(),
            strings().GetString(tables().GetMapBaseInfo(2)->name.view()));
}

}  // namespace
